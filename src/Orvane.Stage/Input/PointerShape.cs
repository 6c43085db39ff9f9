namespace Orvane.Stage;

/// What the pointer looks like. Several pictures are shown one after the other.
public sealed record PointerShape(IReadOnlyList<Picture> pictures, Vector2 hotSpot = default, float secondsEach = .1f);
