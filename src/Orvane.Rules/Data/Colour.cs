namespace Orvane.Rules;

/// <summary>A colour. Its components are from 0 to 1.</summary>
public readonly record struct Colour(float r, float g, float b, float a = 1)
{
    public static readonly Colour black = new(0, 0, 0);
}
