namespace Orvane.Stage;

public partial class TextField
{
    protected override bool isSingleShape => false;

    protected override Vector2 measureContent(Vector2 room) => new(160, stage?.theme.fieldHeight ?? 0);

    Rect inside => area.shrink(stage!.theme.fieldPadding).shrink(padding);

    Font shownFont => font ?? stage!.theme.fieldFont;

    float widthTo(int letter) => stage!.fonts.width(text.AsSpan(0, letter), shownFont);

    int letterAt(float x)
    {
        x -= inside.x - shift;
        int at = 0;
        while (at < text.Length)
        {
            int next = after(at);
            if (x < (widthTo(at) + widthTo(next)) / 2)
                break;
            at = next;
        }
        return at;
    }

    protected override void paint(IPainter painter)
    {
        var (theme, fonts, room) = (stage!.theme, stage.fonts, inside);
        (
            !isEnabled ? theme.fieldDisabled
            : isFocused ? theme.fieldFocused
            : theme.field
        ).paint(painter, area);

        // Scrolls the text so that the caret is visible. There must be no empty room at the right of a long text.
        float at = widthTo(caret),
            all = widthTo(text.Length);
        shift = Math.Clamp(shift, MathF.Max(0, at - room.width + 2), at);
        shift = MathF.Min(shift, MathF.Max(0, all - room.width + 2));

        var font = shownFont;
        float ascent = fonts.ascent(font),
            high = ascent + fonts.descent(font),
            top = room.center.Y - high / 2,
            left = room.x - shift;
        painter.beginClip(room);
        var (from, to) = selection;
        if (isFocused && from != to)
            painter.fill(Rect.between(left + widthTo(from), top, left + widthTo(to), top + high), theme.fieldSelection);
        if (text != "")
            painter.text(text, font, new(left, top + ascent), color ?? theme.fieldText);
        else if (hint != "")
            painter.text(hint, font, new(left, top + ascent), theme.fieldHint);
        if (isFocused && (stage.seconds - touchedAt) % (2 * blink) < blink)
            painter.fill(new(left + at, top + high * .08f, 2, high * .84f), theme.fieldText);
        painter.endClip();
    }
}
