namespace Orvane.Stage;

/// <summary>A corner of a triangle. `spot` is the place in the picture that is shown there, from (0, 0) to (1, 1). The colour is not
/// multiplied by alpha.</summary>
public record struct Vertex(Vector2 at, Color color, Vector2 spot = default);
