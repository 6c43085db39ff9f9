namespace Orvane.Stage;

/// <summary>A picture for the pointer. If there are several, they are shown one after another as an animation.</summary>
public sealed record PointerShape(IReadOnlyList<Picture> pictures, Vector2 hotSpot = default, float secondsEach = .1f);
