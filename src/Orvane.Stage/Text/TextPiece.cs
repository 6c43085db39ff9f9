namespace Orvane.Stage;

/// <summary>A piece of text in a single style, or a picture between words. If `color` is null, it has the colour of the label that contains
/// it.</summary>
public readonly record struct TextPiece(string text, Font font, Color? color = null, Picture? picture = null, bool tinted = false);
