namespace Orvane.Rules;

public partial class HistoricalDate;
