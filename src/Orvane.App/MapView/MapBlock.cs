namespace Orvane.App;

/// <summary>The area that the counters, the town and the name of a region take on the map. They are moved together to a place where they
/// cover nothing else. The name of a sea is moved separately from its counters.</summary>
sealed class MapBlock(Vector2 home, Vector2[] outline, Rect counters, Rect words)
{
    public const float farthest = 60;

    /// <summary>The place of the block if nothing else were near it.</summary>
    public Vector2 home { get; } = home;
    public Vector2[] outline { get; } = outline;

    /// <summary>The area of the counters, relative to `place`. `words` is the area of the texts, which is empty for a sea without a port,
    /// because the name of a sea is a block of its own.</summary>
    public Rect counters { get; } = counters;
    public Rect words { get; } = words;

    /// <summary>The block with the name of this sea. Null for land.</summary>
    public MapBlock? seaName { get; init; }

    public bool isSeaName => counters.isEmpty;
    public bool isLand => !isSeaName && seaName == null;

    /// <summary>How far the block was moved away from `home` to avoid other blocks.</summary>
    public Vector2 shift { get; set; }
    public Vector2 place => home + shift;

    /// <summary>The smallest rectangle around the region, in map units.</summary>
    public Rect frame { get; } = Outline.around(outline);

    /// <summary>Whether the block may be moved this far. The name of a sea may be far away from the middle of the sea. A town must stay
    /// close to the place where the roads meet.</summary>
    public bool reaches(Vector2 shift)
    {
        return MathF.Abs(shift.X) <= most(frame.size.X) && MathF.Abs(shift.Y) <= most(frame.size.Y);

        float most(float size) => isSeaName ? MathF.Min(size / 2, farthest) : Math.Clamp(size * .3f, 8, 36);
    }

    /// <summary>Returns how much of the texts is inside `room`, as an area in map units.</summary>
    public float hidden(Rect room) => common(words, room, shift);

    /// <summary>Returns how much of the texts and counters is inside `room`, as an area in map units.</summary>
    public float covered(Rect room) => covered(room, shift);

    float covered(Rect room, Vector2 shift) => common(counters, room, shift) + common(words, room, shift);

    /// <summary>Returns how much the two blocks would overlap if they were moved this far, as an area in map units.</summary>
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
