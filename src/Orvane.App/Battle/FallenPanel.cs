namespace Orvane.App;

/// <summary>Shows the units of one side that are no longer on the battlefield, because they are dead or in panic.</summary>
sealed class FallenPanel : Node
{
    readonly FallenRow panicked,
        lost;
    readonly HashSet<QV_Unit> pursued = [];

    public FallenPanel()
    {
        size = new(284, 187);
        surface = GameTheme.panel;
        padding = new(20, 22, 16, 10);
        panicked = new("panic", "Battle_InPanic");
        lost = new("dead", "Battle_Lost");
        children.Add(new Column { gap = 12, children = { panicked, lost } });
    }

    public Node placeOf(bool isLost) => (isLost ? lost : panicked).place;

    public void add(QV_Unit unit, bool isLost)
    {
        panicked.take(unit);
        (isLost ? lost : panicked).add(unit);
        pursued.Remove(unit);
        tellPursued();
    }

    /// <summary>Removes a unit from the panel, because its pursuers have caught up with it: it is shown on the battlefield again, still in
    /// panic.</summary>
    public void take(QV_Unit unit)
    {
        panicked.take(unit);
        pursued.Add(unit);
        tellPursued();
    }

    /// <summary>Updates the panel. Units that were in panic and have died since are moved to the dead ones, for example aircraft whose
    /// carrier has sunk.</summary>
    public void update()
    {
        foreach (var unit in panicked.units.FindAll(unit => unit.isDead))
            add(unit, isLost: true);
    }

    void tellPursued() => panicked.nobody.text = L.str(pursued.Count == 0 ? "Battle_Nobody" : "Battle_BackOnField");

    sealed class FallenRow : Row
    {
        const float room = 146;
        public readonly List<QV_Unit> units = [];
        public readonly Label nobody = new(L.str("Battle_Nobody"))
        {
            color = Palette.secondary,
            font = Cuts.body,
            anchor = Anchor.left,
        };

        public FallenRow(string icon, string text)
        {
            gap = 4;
            height = 66;
            place.children.Add(nobody);
            children.Add([
                new Column
                {
                    width = 84,
                    gap = 3,
                    anchor = Anchor.topLeft,
                    children =
                    {
                        Icons.image(icon, 22, Palette.secondary),
                        new Label(L.str(text)) { font = Cuts.caption },
                    },
                },
                place,
            ]);
        }

        public Node place { get; } = new() { size = new(room, 50) };

        public void add(QV_Unit unit)
        {
            if (units.Contains(unit))
                return;
            units.Add(unit);
            show();
        }

        public void take(QV_Unit unit)
        {
            if (units.Remove(unit))
                show();
        }

        // Shows the units side by side. If there are many, they overlap. The tooltip of each shows its name.
        void show()
        {
            place.children.clear();
            if (units.Count == 0)
                place.children.Add(nobody);
            float apart = units.Count < 2 ? 0 : MathF.Min(54, (room - 48) / (units.Count - 1));
            for (int i = 0; i < units.Count; i++)
            {
                var unit = units[i];
                var face = new UnitFace(UnitForm.Counter) { position = new(i * apart, 2) };
                face.show(unit);
                face.tipContent = () => UnitTips.of(new(unit));
                place.children.Add(face);
            }
        }
    }
}
