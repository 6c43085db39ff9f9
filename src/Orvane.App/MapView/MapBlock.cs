namespace Orvane.App;

/// <summary>The counters, the town and the name of a region, which keep their places relative to each other and move together to find room.
/// Only the name of a sea is a block of its own, without counters.</summary>
sealed class MapBlock(Vector2 home, Vector2[] outline, Rect counters, Rect words)
{
    public const float farthest = 60;

    /// <summary>Where the block would be if it were alone.</summary>
    public Vector2 home { get; } = home;
    public Vector2[] outline { get; } = outline;

    /// <summary>The areas of counters and texts, relative to `place`. A sea without a port has no texts here, because
    /// its name is a block of its own.</summary>
    public Rect counters { get; } = counters;
    public Rect words { get; } = words;

    /// <summary>The block with the name of this sea.</summary>
    public MapBlock? seaName { get; init; }

    public bool isSeaName => counters.isEmpty;
    public bool isLand => !isSeaName && seaName == null;

    /// <summary>How far the block has moved away from `home`.</summary>
    public Vector2 shift { get; set; }
    public Vector2 place => home + shift;

    /// <summary>The rectangle around the region.</summary>
    public Rect frame { get; } = Outline.around(outline);

    /// <summary>Whether the block may move this far. The name of a sea may go far to find free water, but a town
    /// must stay where the roads meet.</summary>
    public bool reaches(Vector2 shift)
    {
        return MathF.Abs(shift.X) <= most(frame.size.X) && MathF.Abs(shift.Y) <= most(frame.size.Y);

        float most(float size) => isSeaName ? MathF.Min(size / 2, farthest) : Math.Clamp(size * .3f, 8, 36);
    }

    /// <summary>Returns the area of the texts that is inside `room`.</summary>
    public float hidden(Rect room) => common(words, room, shift);

    /// <summary>Returns the area of the texts and counters that is inside `room`.</summary>
    public float covered(Rect room) => covered(room, shift);

    float covered(Rect room, Vector2 shift) => common(counters, room, shift) + common(words, room, shift);

    /// <summary>Returns the area that the two blocks would share after these shifts.</summary>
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
