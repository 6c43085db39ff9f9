namespace Orvane.Rules;

/// <summary>Components from 0 to 1.</summary>
public readonly record struct Colour(float r, float g, float b, float a = 1)
{
    public static readonly Colour white = new(1, 1, 1);
    public static readonly Colour black = new(0, 0, 0);
    public static readonly Colour red = new(1, 0, 0);
    public static readonly Colour green = new(0, 1, 0);
    public static readonly Colour yellow = new(1, 0.92f, 0.016f);
}
