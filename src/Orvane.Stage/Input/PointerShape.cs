namespace Orvane.Stage;

/// <summary>A picture for the pointer. Several pictures are shown one after the other.</summary>
public sealed record PointerShape(IReadOnlyList<Picture> pictures, Vector2 hotSpot = default, float secondsEach = .1f);
