namespace Orvane.Rules;

public partial class IntRange;
