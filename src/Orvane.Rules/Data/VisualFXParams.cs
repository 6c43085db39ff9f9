namespace Orvane.Rules;

/// <summary>How a visual effect on the map plays. Duration in seconds.</summary>
public readonly record struct VisualFXParams(int loop, Colour color, float duration, bool destroyOnTerminate = true);
