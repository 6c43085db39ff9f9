namespace Orvane.Rules;

public partial class BattleController;
