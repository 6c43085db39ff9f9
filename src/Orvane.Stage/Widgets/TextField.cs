using System.Globalization;

namespace Orvane.Stage;

/// <summary>A field in which the user can write a single line of text. While it has the focus, only Tab and the function keys have an
/// effect elsewhere.</summary>
public partial class TextField : Node
{
    const float blink = .5f;

    int anchorAt;
    float shift;
    double touchedAt;

    public TextField(string text = "", Action<string>? changed = null)
    {
        this.text = text;
        this.changed = changed;
        caret = anchorAt = text.Length;
        stretch = Stretch.Width;
    }

    public string text
    {
        get;
        set
        {
            bool atEnd = caret >= (field?.Length ?? 0);
            field = value ?? "";
            caret = atEnd ? field.Length : Math.Min(caret, field.Length);
            anchorAt = Math.Min(anchorAt, field.Length);
        }
    }

    /// <summary>The text that is shown while the field is empty.</summary>
    public string hint { get; set; } = "";

    /// <summary>The font of the text. If null, it is that of the theme.</summary>
    public Font? font { get; init; }

    public int longest { get; init; } = int.MaxValue;

    /// <summary>Returns whether the user can type this character. If null, all characters are allowed.</summary>
    public Func<char, bool>? allows { get; init; }

    /// <summary>Called after each change by the user.</summary>
    public Action<string>? changed { get; set; }

    /// <summary>Called when the user presses Enter.</summary>
    public Action<string>? confirmed { get; set; }

    public int caret { get; private set; }
    public (int from, int to) selection => (Math.Min(caret, anchorAt), Math.Max(caret, anchorAt));
    public string selected => text[selection.from..selection.to];

    public override bool canFocus => true;
    protected internal override bool takesLetters => true;
    protected override bool stopsPointer => true;

    protected internal override bool takes(PointerButton button) => button == PointerButton.Left;

    public void select(int from, int to)
    {
        anchorAt = Math.Clamp(from, 0, text.Length);
        caret = Math.Clamp(to, 0, text.Length);
        touchedAt = stage?.seconds ?? 0;
    }

    public void selectAll() => select(0, text.Length);

    /// <summary>Inserts this text at the caret. If a part of the text is selected, it is replaced.</summary>
    public void insert(string letters)
    {
        letters = string.Concat(
            letters.Replace("\r\n", " ").Replace('\n', ' ').Where(letter => !char.IsControl(letter) && (allows?.Invoke(letter) ?? true))
        );
        var (from, to) = selection;
        int room = longest - (text.Length - (to - from));
        if (letters.Length > room)
            letters = letters[..(room > 0 && char.IsHighSurrogate(letters[room - 1]) ? room - 1 : Math.Max(0, room))];
        if (letters == "" && from == to)
            return;
        replace(from, to, letters);
    }

    protected internal override void onType(string letters)
    {
        string wanted = string.Concat(letters.Where(letter => !char.IsControl(letter)));
        if (wanted != "" && (allows == null || wanted.Any(allows)))
            insert(wanted);
    }

    protected internal override void onFocus() => touchedAt = stage!.seconds;

    protected internal override void onFocusLost() => anchorAt = caret;

    protected internal override void onPress(Press press)
    {
        base.onPress(press);
        int at = letterAt(press.at.X);
        if (stage!.keyboard.shift)
            select(anchorAt, at);
        else if (stage.pointer.isDoubleClick)
            selectWord(at);
        else
            select(at, at);
    }

    protected internal override void onPointerMoved(Vector2 at)
    {
        base.onPointerMoved(at);
        // The word that a double click has selected stays selected if the pointer only slips.
        if (isHeld && !stage!.pointer.isDoubleClick)
            select(anchorAt, letterAt(at.X));
    }

    protected internal override bool onKey(KeyPress press)
    {
        if (base.onKey(press))
            return true;
        if (press.key is Keys.Tab or (>= Keys.F1 and <= Keys.F24))
            return false;
        if (press.control && !press.alt)
            edit(press);
        else
            write(press);
        return true;
    }

    void write(KeyPress press)
    {
        var (from, to) = selection;
        switch (press.key)
        {
            case Keys.Left:
                go(press.shift || from == to ? before(caret) : from, press.shift);
                break;
            case Keys.Right:
                go(press.shift || from == to ? after(caret) : to, press.shift);
                break;
            case Keys.Home:
                go(0, press.shift);
                break;
            case Keys.End:
                go(text.Length, press.shift);
                break;
            case Keys.Back:
                erase(from == to ? before(from) : from, to);
                break;
            case Keys.Delete:
                erase(from, from == to ? after(to) : to);
                break;
            case Keys.Enter when !press.repeated:
                confirmed?.Invoke(text);
                break;
            case Keys.Escape:
                stage!.keyboard.focusOn(null);
                break;
        }
    }

    void edit(KeyPress press)
    {
        var (from, to) = selection;
        switch (press.key)
        {
            case Keys.A:
                selectAll();
                break;
            case Keys.C when from != to:
                stage!.clipboard.text = selected;
                break;
            case Keys.X when from != to:
                stage!.clipboard.text = selected;
                erase(from, to);
                break;
            case Keys.V:
                insert(stage!.clipboard.text);
                break;
            case Keys.Left:
                go(wordBefore(caret), press.shift);
                break;
            case Keys.Right:
                go(wordAfter(caret), press.shift);
                break;
            case Keys.Back:
                erase(from == to ? wordBefore(from) : from, to);
                break;
            case Keys.Delete:
                erase(from, from == to ? wordAfter(to) : to);
                break;
        }
    }

    void selectWord(int at)
    {
        int from = at,
            to = at;
        while (from > 0 && text[from - 1] != ' ')
            from--;
        while (to < text.Length && text[to] != ' ')
            to++;
        select(from, to);
    }

    void go(int to, bool selecting) => select(selecting ? anchorAt : to, to);

    void erase(int from, int to)
    {
        if (from != to)
            replace(from, to, "");
    }

    void replace(int from, int to, string letters)
    {
        text = text[..from] + letters + text[to..];
        select(from + letters.Length, from + letters.Length);
        changed?.Invoke(text);
    }

    // Returns the position after the next letter. A letter with its accents is one letter, even if it is stored as several characters.
    int after(int at) => at >= text.Length ? at : at + StringInfo.GetNextTextElementLength(text, at);

    int before(int at)
    {
        int last = 0;
        for (int next = 0; next < at; next = after(next))
            last = next;
        return last;
    }

    int wordBefore(int at)
    {
        while (at > 0 && text[at - 1] == ' ')
            at--;
        while (at > 0 && text[at - 1] != ' ')
            at--;
        return at;
    }

    int wordAfter(int at)
    {
        while (at < text.Length && text[at] != ' ')
            at++;
        while (at < text.Length && text[at] == ' ')
            at++;
        return at;
    }
}
