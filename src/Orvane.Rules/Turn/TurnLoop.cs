namespace Orvane.Rules;

public partial class TurnLoop;
