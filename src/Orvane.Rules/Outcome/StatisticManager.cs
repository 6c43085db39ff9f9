namespace Orvane.Rules;

public partial class StatisticManager;
