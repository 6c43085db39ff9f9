namespace Orvane.Rules;

public partial class QV_Match;
