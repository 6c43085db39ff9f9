namespace Orvane.Rules;

/// <summary>The texts of one scenario. Each war has its own, so that the next war never shows them.</summary>
public sealed class GameTexts
{
    public string path { get; set; } = "";

    /// <summary>Replace the whole table, never change it: a computer player may be reading it on another thread.</summary>
    public Dictionary<string, string>? table { get; set; }
}
