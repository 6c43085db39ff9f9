namespace Orvane.Rules;

public partial class CardController : CoreController;
