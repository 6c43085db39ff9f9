namespace Orvane.App;

/// <summary>What a region shows: its counters, its town, its name. All keep their places to each
/// other and move together. Only the name of a sea is a block of its own, without counters.</summary>
sealed class MapBlock(Vector2 home, Vector2[] outline, Rect counters, Rect words)
{
    public const float farthest = 60;

    /// <summary>Where it would stand if it were alone.</summary>
    public Vector2 home { get; } = home;
    public Vector2[] outline { get; } = outline;

    /// <summary>Both from its place. A sea without a port has no words but its name.</summary>
    public Rect counters { get; } = counters;
    public Rect words { get; } = words;

    /// <summary>Beside these ships.</summary>
    public MapBlock? seaName { get; init; }

    public bool isSeaName => counters.isEmpty;
    public bool isLand => !isSeaName && seaName == null;

    /// <summary>From its home.</summary>
    public Vector2 shift { get; set; }
    public Vector2 place => home + shift;

    /// <summary>Around the region.</summary>
    public Rect frame { get; } = Outline.around(outline);

    /// <summary>A name may go far to find free water; a town stands where the roads meet.</summary>
    public bool reaches(Vector2 shift)
    {
        return MathF.Abs(shift.X) <= most(frame.size.X) && MathF.Abs(shift.Y) <= most(frame.size.Y);

        float most(float size) => isSeaName ? MathF.Min(size / 2, farthest) : Math.Clamp(size * .3f, 8, 36);
    }

    /// <summary>How much of its words would lie under something there.</summary>
    public float hidden(Rect room) => common(words, room, shift);

    /// <summary>How much of it would lie under something there.</summary>
    public float covered(Rect room) => covered(room, shift);

    float covered(Rect room, Vector2 shift) => common(counters, room, shift) + common(words, room, shift);

    /// <summary>How much the two would share of their room, if they stood there.</summary>
    public float overlap(Vector2 shift, MapBlock other, Vector2 otherShift)
    {
        return part(counters) + part(words);

        float part(Rect own) => own.isEmpty ? 0 : other.covered(own.moved(home + shift).grow(.5f), otherShift);
    }

    float common(Rect own, Rect room, Vector2 shift)
    {
        if (own.isEmpty)
            return 0;
        var both = own.moved(home + shift).common(room);
        return both.width * both.height;
    }
}
