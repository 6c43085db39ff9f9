namespace Orvane.Rules;

public partial class ScenarioController
{
    public GameChance chance { get; } = new();
    public GameSettings settings { get; } = GameSettings.ofTheProgram.copy();
    public GameTexts texts { get; } = new();
}
