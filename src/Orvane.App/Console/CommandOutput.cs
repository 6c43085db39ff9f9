using System.Text.RegularExpressions;

namespace Orvane.App;

/// <summary>Draws the result of a console command. Reports are drawn in two columns, and long lines are broken and indented.</summary>
sealed partial class CommandOutput : Node
{
    const float lineHeight = 21,
        indent = 12,
        secondColumn = 212,
        afterHeading = 8,
        betweenParts = 9;

    static readonly Font font = Cuts.note.sized(15),
        bold = Cuts.caption.sized(15);

    readonly record struct Piece(string text, Vector2 at, Font font, Color color);

    readonly List<Piece> pieces = [];
    float laidFor = -1,
        high;

    public CommandResult answer
    {
        get;
        set
        {
            field = value;
            laidFor = -1;
            relayout();
        }
    }

    /// <summary>Returns the upper and the lower edge of the part that is visible on the screen. Only this part is drawn, because results
    /// can be very long.</summary>
    public Func<(float from, float to)> seen { get; set; } = () => (0, float.PositiveInfinity);

    protected override Vector2 measureContent(Vector2 room)
    {
        if (stage != null && laidFor != room.X)
            lay(room.X);
        return new(room.X, high);
    }

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        var (from, to) = seen();
        foreach (var piece in pieces)
            if (piece.at.Y + lineHeight >= from && piece.at.Y - lineHeight <= to)
                if (piece.text == "")
                    painter.fill(new(piece.at, new(size.X, 1)), piece.color);
                else
                    painter.text(piece.text, piece.font, piece.at, piece.color);
    }

    void lay(float room)
    {
        laidFor = room;
        pieces.Clear();
        high = 0;
        var (kind, color) = answer.logType switch
        {
            LogType.Error => ("Error", Palette.alarm),
            LogType.Warning => ("Warning", Palette.warning),
            LogType.Log => ("OK", Palette.signal),
            _ => ("", Palette.paper),
        };
        if (kind == "")
            return;
        // Only the first line of a message is the heading, because some messages contain a whole report.
        string[] message = $"> Command {kind} : {answer.message}".Split('\n', 2);
        write(message[0], 0, room, bold, color);
        high += afterHeading;
        foreach (string line in (string.Concat(message.Skip(1)) + "\n" + answer.result).Trim('\n').Split('\n'))
            write(line, room);
    }

    void write(string line, float room)
    {
        bool isHelp = line.Contains(DebugCommandDefs.commandHelpColor);
        line = line.Replace(DebugCommandDefs.commandHelpColor, "").Replace(DebugCommandDefs.commandEndColor, "");
        string text = line.Trim();
        float start = indent * (line.TakeWhile(char.IsWhiteSpace).Sum(sign => sign == '\t' ? 3 : 1) / 3);
        if (text == "")
            high += pieces[^1].text == "" ? 0 : betweenParts;
        else if (text.All(sign => sign == '*'))
        {
            pieces.Add(new("", new(0, high), font, Palette.rowLine));
            high += betweenParts;
        }
        else if (reported().Match(text) is { Success: true } entry)
        {
            float top = high;
            write(entry.Groups["label"].Value, start, secondColumn - indent, font, Palette.secondary);
            float below = high;
            high = top;
            write(entry.Groups["value"].Value, secondColumn, room, font, Palette.paper);
            high = MathF.Max(high, below);
        }
        else
            write(text, start, room, font, isHelp ? Palette.secondary : Palette.paper);
    }

    // Matches a line of a report: a label, some dots that lead to the second column, and a value. Names may contain dots too, so fewer than
    // four dots count only if the label is so long that no more fit.
    [GeneratedRegex(@"^((?<label>.+?) ?\.{4,} ?(?<value>.*)|(?<label>[^.]{31,35}?) ?\.{1,3} ?(?<value>.+))$")]
    private static partial Regex reported();

    void write(string text, float left, float right, Font font, Color color)
    {
        float start = left;
        do
        {
            int end = fitting(text, right - start, font);
            pieces.Add(new(text[..end], new(start, high + stage!.fonts.ascent(font)), font, color));
            high += lineHeight;
            text = text[end..].TrimStart();
            start = left + indent;
        } while (text != "");
    }

    /// <summary>Returns how many characters of the text fit on the line. The line is broken between two words if possible.</summary>
    int fitting(string text, float room, Font font)
    {
        if (stage!.fonts.width(text, font) <= room)
            return text.Length;
        int end = 1;
        float width = 0;
        foreach (var letter in text.EnumerateRunes())
        {
            width += stage.fonts.advance(letter, font);
            if (width > room)
                break;
            end += letter.Utf16SequenceLength;
        }
        end = Math.Clamp(end - 1, 1, text.Length);
        int blank = text.LastIndexOf(' ', end - 1);
        return blank > 0 ? blank : end;
    }
}
