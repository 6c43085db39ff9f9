namespace Orvane.Rules;

public partial class ScenarioController
{
    /// <summary>Lets levels play against each other. Without it the player's profile names one level for all.</summary>
    public Func<QV_Player, DifficultyLevelType>? levelOf { get; set; }

    /// <summary>How well the computer plays a side. Noise, extra income and starting points all ask here.</summary>
    public DifficultyLevelType aiLevel(QV_Player? player) =>
        player == null ? userProfile.aiLevel : levelOf?.Invoke(player) ?? userProfile.aiLevel;
}
