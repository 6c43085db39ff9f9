namespace Orvane.Rules;

public partial class ScenarioController
{
    public GameChance chance { get; } = new();

    /// <summary>The settings of this war. They begin as a copy of what the player and the debug parameters have set so far.</summary>
    public GameSettings settings { get; } = SharedData.settings.copy();

    public GameTexts texts { get; } = new();
}
