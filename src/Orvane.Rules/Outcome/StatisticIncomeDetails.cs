namespace Orvane.Rules;

public partial class StatisticIncomeDetails;
