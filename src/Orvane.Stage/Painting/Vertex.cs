namespace Orvane.Stage;

/// <summary>`spot` is the place in the picture, from (0, 0) to (1, 1). The colour is not multiplied by its alpha.</summary>
public record struct Vertex(Vector2 at, Color color, Vector2 spot = default);
