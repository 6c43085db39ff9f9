namespace Orvane.Rules;

public partial class StatisticSiege;
