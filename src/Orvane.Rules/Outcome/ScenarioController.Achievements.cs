namespace Orvane.Rules;

public partial class ScenarioController
{
    /// The person's achievements. The program sets its own; without it they are counted in memory.
    public AchievementManager achievements
    {
        get => field ??= new();
        set;
    }
}
