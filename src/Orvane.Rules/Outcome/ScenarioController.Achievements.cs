namespace Orvane.Rules;

public partial class ScenarioController
{
    /// <summary>The player's achievements. The program sets its own manager. Without one,
    /// achievements are counted in memory only.</summary>
    public AchievementManager achievements
    {
        get => field ??= new();
        set;
    }
}
