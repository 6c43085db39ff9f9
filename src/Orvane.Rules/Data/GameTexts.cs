namespace Orvane.Rules;

/// <summary>The texts of one scenario. They belong to its game, so that the next scenario never shows them.</summary>
public sealed class GameTexts
{
    public string path { get; set; } = "";

    /// <summary>Replaced whole, never changed in place: the planner reads it from its worker.</summary>
    public Dictionary<string, string>? table { get; set; }
}
