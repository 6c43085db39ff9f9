namespace Orvane.Stage;

public enum Overflow
{
    Show,
    Shrink,
    Cut,
}

/// <summary>Shows a text on one or several lines. The text can contain tags for colours, icons and the like.</summary>
public class Label : Node
{
    const int longest = 50_000;

    /// <summary>The smallest readable font size, in units of the stage.</summary>
    const float smallest = 13;

    TextLayout? laid;
    float laidFor;
    bool wasCut;

    public Label(string text = "") => this.text = text;

    /// <summary>Whether the text tells the player what to do. Tooltips avoid such texts, because the player must be able to read
    /// them.</summary>
    public bool isInstruction { get; init; }

    public string text
    {
        get;
        set
        {
            value ??= "";
            if (field == value)
                return;
            field = value;
            renew();
        }
    }

    /// <summary>The font of the text. If null, it is that of the control which contains the label, or else that of the theme.</summary>
    public Font? font
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            renew();
        }
    }

    public bool wrap
    {
        get;
        set
        {
            field = value;
            renew();
        }
    }

    /// <summary>How many lines a wrapped text can have. The rest is cut off. If 0, there can be any number.</summary>
    public int mostLines
    {
        get;
        set
        {
            field = value;
            renew();
        }
    }

    /// <summary>The height of a line in relation to the size of the font. If 0, the font decides.</summary>
    public float lineHeight
    {
        get;
        set
        {
            field = value;
            renew();
        }
    }

    /// <summary>What happens if the text is too long for a single line.</summary>
    public Overflow overflow
    {
        get;
        set
        {
            field = value;
            renew();
        }
    }

    /// <summary>Whether tags in the text take effect. Set this to false for text that a user has typed.</summary>
    public bool hasTags
    {
        get;
        set
        {
            field = value;
            renew();
        }
    } = true;

    /// <summary>Where the text is placed in the label if there is more room than it needs.</summary>
    public Vector2 align { get; set; } = Anchor.topLeft;

    /// <summary>The colour of an outline around the letters. It makes them readable in front of a picture. Null for no outline.</summary>
    public Color? rim { get; set; }
    public float rimWidth { get; set; } = 2;

    public int lineCount => laid?.lineCount ?? 0;

    /// <summary>Whether a part of the text cannot be read, because the label is too small for it.</summary>
    public bool isCut => laid != null && text != "" && (wasCut || laid.size.X > size.X + 1 || laid.size.Y > size.Y + 1);

    protected override float bleed => MathF.Max(base.bleed, rim != null ? rimWidth : 0);
    protected override bool isSingleShape => surface == null && rim == null;

    protected override Vector2 measureContent(Vector2 room)
    {
        if (stage == null || text == "")
            return Vector2.Zero;
        var size = lay(room.X).size;
        return wrap || overflow == Overflow.Show ? size : Vector2.Min(size, room with { Y = float.PositiveInfinity });
    }

    protected override void arrangeContent(Rect room)
    {
        if (stage != null && text != "")
            lay(room.width);
        base.arrangeContent(room);
    }

    protected override void paint(IPainter painter)
    {
        base.paint(painter);
        if (laid == null || text == "")
            return;
        var room = area.shrink(padding);
        // A list also measures its texts for the room that they would have without a scroll bar. The lines must fit beside it.
        lay(room.width);
        var start = room.corner + new Vector2(0, (room.height - laid.size.Y) * align.Y);
        if (rim is { } around)
            for (int i = 0; i < 8; i++)
                paint(
                    painter,
                    room.width,
                    start + rimWidth * new Vector2(MathF.Cos(i * MathF.PI / 4), MathF.Sin(i * MathF.PI / 4)),
                    around,
                    around
                );
        paint(painter, room.width, start, ink, null);
    }

    void paint(IPainter painter, float width, Vector2 start, Color color, Color? all)
    {
        var runs = laid!.all;
        for (int i = 0; i < runs.Count; i++)
        {
            var run = runs[i];
            var at = start + run.at + new Vector2(laid.indent(run, width, align.X), 0);
            if (run.picture == null)
                painter.text(run.text, run.font, at, all ?? run.color ?? color);
            else if (all == null)
                painter.picture(
                    run.picture,
                    new(at, new(run.width, run.width * run.picture.height / run.picture.width)),
                    run.tinted ? run.color ?? color : Color.White
                );
        }
    }

    TextLayout lay(float room)
    {
        float limit = wrap ? room : float.PositiveInfinity;
        if (laid != null && (laidFor == room || laid.size.X <= room + .01f && room <= laidFor))
            return laid;
        var font = this.font ?? outerFont;
        laid = lay(text, font, limit);
        laidFor = room;
        wasCut = false;
        if (wrap ? mostLines == 0 || laid.lineCount <= mostLines : overflow == Overflow.Show || laid.size.X <= room + .01f)
            return laid;
        return laid = !wrap && overflow == Overflow.Shrink ? shrunk(font, room) : cut(font, room);
    }

    /// <summary>Makes the letters smaller, so that the text fits on one line. If they would become too small to read, the text is divided
    /// into several lines.</summary>
    TextLayout shrunk(Font font, float room)
    {
        float fitting = font.size * room / laid!.size.X * .995f;
        return fitting >= MathF.Min(smallest, font.size)
            ? lay(text, font.sized(fitting), float.PositiveInfinity)
            : lay(text, font.sized(MathF.Min(smallest, font.size)), room, 1);
    }

    TextLayout cut(Font font, float room)
    {
        wasCut = true;
        int fits = 0,
            fails = text.Length;
        var best = lay("…", font, float.PositiveInfinity);
        while (fails - fits > 1)
        {
            int half = (fits + fails) / 2;
            // Does not cut the text within a tag, because the rest of the tag would then be visible as text.
            int end = hasTags && text.LastIndexOf('<', half - 1) is >= 0 and var tag && text.IndexOf('>', tag) >= half ? tag : half;
            var trial = lay(text[..end].TrimEnd() + "…", font, wrap ? room : float.PositiveInfinity);
            if (trial.size.X <= room && (!wrap || trial.lineCount <= mostLines))
                (fits, best) = (half, trial);
            else
                fails = half;
        }
        return best;
    }

    TextLayout lay(string text, Font font, float room, float? lineHeight = null)
    {
        // Very long texts are cut off, because they may come from downloaded files. Dividing them into lines would take so long that the
        // game would seem to hang.
        if (text.Length > longest)
            text = text[..longest];
        var (pictures, fonts, signs) = (stage!.pictures, stage.fonts, stage.theme.signs);
        return new(
            hasTags ? Markup.read(text, font, colors, pictures, signs) : [new(text, font)],
            fonts,
            room,
            lineHeight ?? this.lineHeight
        );
    }

    IReadOnlyDictionary<string, Color> colors =>
        ink is var now && now.R + now.G + now.B < 384 ? stage!.theme.colorsOnLight : stage!.theme.colors;

    Font outerFont
    {
        get
        {
            for (var node = parent; node != null; node = node.parent)
                if (node is Control { style.font: { } found })
                    return found;
            return stage!.theme.body;
        }
    }

    protected override void appeared() => laid = null;

    void renew()
    {
        laid = null;
        relayout();
    }
}
