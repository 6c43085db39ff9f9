namespace Orvane.Rules;

public partial class BattleFight;
