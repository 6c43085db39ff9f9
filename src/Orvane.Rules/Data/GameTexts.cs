namespace Orvane.Rules;

/// The texts of one scenario. They belong to its game, so that the next scenario never shows them.
public sealed class GameTexts
{
    public string path { get; set; } = "";

    /// Replaced whole, never changed in place: the planner reads it from its worker.
    public Dictionary<string, string>? table { get; set; }
}
