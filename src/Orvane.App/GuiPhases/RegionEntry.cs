namespace Orvane.App;

/// <summary>A row in a list of regions: the units in the region, its name, and a note. A click shows the region on the map.</summary>
sealed class RegionEntry : Choice
{
    const float room = 270;

    readonly Row line = new() { stretch = Stretch.Width, gap = 18 };
    readonly Label more = new()
    {
        font = Cuts.note,
        color = Palette.alarm,
        wrap = true,
        visible = false,
    };
    readonly Label place = new() { font = Cuts.row.sized(19), wrap = true },
        words =
            new()
            {
                font = Cuts.note,
                color = Palette.secondary,
                wrap = true,
                visible = false,
            };

    public RegionEntry(QV_UnitStack units, string name, string note = "", Action? clicked = null)
    {
        look = GameTheme.item with
        {
            height = 76,
            padding = (16, 8),
            hover = clicked == null ? GameTheme.item.normal : GameTheme.item.hover,
        };
        this.clicked = clicked;
        place.text = name;
        words.text = note;
        words.visible = note != "";
        // Many units are placed closer together, so that all of them fit into the row.
        float apart = units.count < 2 ? 0 : MathF.Min(8, (room - 48) / (units.count - 1) - 48);
        line.children.Add([
            new Row
            {
                width = room,
                gap = apart,
                children = { units.toUnit().Select(faceOf) },
            },
            new Column { stretch = Stretch.Width, children = { place, words } },
        ]);
        children.Add(
            new Column
            {
                stretch = Stretch.Width,
                gap = 4,
                children = { line, more },
            }
        );
    }

    /// <summary>Additional nodes for the right end of the row.</summary>
    public IEnumerable<Node> end
    {
        init => line.children.Add(value);
    }

    /// <summary>A text that is shown as a warning below the row. Empty for none.</summary>
    public string warning
    {
        init
        {
            more.text = value;
            more.visible = value != "";
        }
    }

    /// <summary>Whether the row is about reinforcements that could not be placed. It is then drawn in the colour of warnings.</summary>
    public bool isRefusal
    {
        init
        {
            if (!value)
                return;
            look = look! with { normal = new Framed(Palette.well, Palette.alarm), hover = null };
            place.color = Palette.alarm;
            line.add(Icons.image("close", 20, Palette.alarm));
        }
    }

    static UnitFace faceOf(QV_Unit unit)
    {
        var face = new UnitFace(UnitForm.Counter) { tipContent = () => UnitTips.of(new(unit)) };
        face.show(unit);
        return face;
    }
}
