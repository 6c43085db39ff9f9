namespace Orvane.Stage;

/// <summary>An effect: pieces of dust, sparks or smoke fly apart and disappear. The node then removes itself.</summary>
public sealed class Burst : Node
{
    readonly (Vector2 way, float size, float turn)[] pieces;
    readonly float seconds;
    float part;

    /// <summary>Creates the effect. `reach` is how far the pieces fly, in the units of the parent.</summary>
    public Burst(Color color, int count = 14, float reach = 34, float size = 9, float seconds = .6f)
    {
        this.color = color;
        this.seconds = seconds;
        touchable = false;
        // The pieces must not use the random numbers of the rules. Otherwise a war would have other results with a window than without one.
        var chance = Random.Shared;
        pieces = new (Vector2, float, float)[count];
        for (int i = 0; i < count; i++)
        {
            float angle = MathF.Tau * (i + chance.NextSingle()) / count;
            pieces[i] = (
                new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * reach * (.4f + .6f * chance.NextSingle()),
                size * (.5f + chance.NextSingle() / 2),
                chance.NextSingle()
            );
        }
        this.reachOut = reach + size;
    }

    readonly float reachOut;

    /// <summary>A picture that is used for each piece. If null, the pieces are plain squares.</summary>
    public Picture? picture { get; init; }

    /// <summary>How far the pieces fall down while they fly apart, in the units of the parent.</summary>
    public float fall { get; init; } = 12;

    /// <summary>Called when all pieces have disappeared, or when the effect is removed earlier.</summary>
    public Action? ended { get; init; }

    protected override float bleed => reachOut + MathF.Abs(fall);

    protected override void appeared() => play(Tween.number(0, 1, seconds, now => part = now, Ease.Linear, this)).then(remove);

    protected override void vanished(StageRoot stage) => ended?.Invoke();

    protected override void paint(IPainter painter)
    {
        float flown = 1 - (1 - part) * (1 - part),
            left = 1 - part;
        var tint = ink with { A = (byte)(ink.A * MathF.Min(1, 2 * left)) };
        var before = painter.place;
        foreach (var (way, size, turn) in pieces)
        {
            var at = way * flown + new Vector2(0, fall * part * part);
            painter.place = Matrix3x2.CreateRotation((turn + part) * 3) * Matrix3x2.CreateTranslation(at) * before;
            var area = new Rect(default, default).grow(size * (.4f + .6f * left) / 2);
            if (picture != null)
                painter.picture(picture, area, tint);
            else
                painter.fill(area, tint);
        }
        painter.place = before;
    }
}
