namespace Orvane.Stage;

/// <summary>What the pointer looks like. Several pictures are shown one after the other.</summary>
public sealed record PointerShape(IReadOnlyList<Picture> pictures, Vector2 hotSpot = default, float secondsEach = .1f);
