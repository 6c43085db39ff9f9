namespace Orvane.Rules;

public partial class ScenarioController
{
    /// Lets levels play against each other. Without it the player's profile names one level for all.
    public Func<QV_Player, DifficultyLevelType>? levelOf { get; set; }

    /// How well the computer plays a side. Noise, extra income and starting points all ask here.
    public DifficultyLevelType aiLevel(QV_Player? player) =>
        player == null ? userProfile.aiLevel : levelOf?.Invoke(player) ?? userProfile.aiLevel;
}
