namespace Orvane.Rules;

public partial class CardsAI;
