namespace Orvane.Rules;

public partial class ScenarioController
{
    public GameChance chance { get; } = new();

    /// Begins with what the player and the debug parameters have set so far.
    public GameSettings settings { get; } = SharedData.settings.copy();

    public GameTexts texts { get; } = new();
}
