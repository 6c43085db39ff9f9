namespace Orvane.Rules;

/// <summary>The texts of one scenario. Each war has its own, so that the next war never shows them.</summary>
public sealed class GameTexts
{
    public string path { get; set; } = "";

    /// <summary>To change a text, replace the whole table, because a computer player may be reading the old one on another
    /// thread.</summary>
    public Dictionary<string, string>? table { get; set; }
}
