namespace Orvane.Rules;

public partial class StatisticBattle;
