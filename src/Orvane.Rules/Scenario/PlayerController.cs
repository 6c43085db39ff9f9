namespace Orvane.Rules;

public partial class PlayerController : CoreController;
