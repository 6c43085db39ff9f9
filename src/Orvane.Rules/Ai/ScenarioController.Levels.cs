namespace Orvane.Rules;

public partial class ScenarioController
{
    /// <summary>Lets computers of different levels play against each other, in tests. If null, all play at
    /// the level in the player's profile.</summary>
    public Func<QV_Player, DifficultyLevelType>? levelOf { get; set; }

    /// <summary>The level at which the computer plays for this player. It decides about random deviations,
    /// extra income and starting points.</summary>
    public DifficultyLevelType aiLevel(QV_Player? player) =>
        player == null ? userProfile.aiLevel : levelOf?.Invoke(player) ?? userProfile.aiLevel;
}
