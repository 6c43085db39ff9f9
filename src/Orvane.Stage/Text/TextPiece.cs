namespace Orvane.Stage;

/// <summary>A piece of text in one style, or a picture between the words. Without a colour, it has that of its label.</summary>
public readonly record struct TextPiece(string text, Font font, Color? color = null, Picture? picture = null, bool tinted = false);
