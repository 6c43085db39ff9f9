namespace Orvane.Rules;

public partial class ScenarioController
{
    /// <summary>The person's achievements. The program sets its own; without it they are counted in memory.</summary>
    public AchievementManager achievements
    {
        get => field ??= new();
        set;
    }
}
