namespace Orvane.Rules;

public partial class AchievementManager;
