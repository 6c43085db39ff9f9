namespace Orvane.Rules;

public partial class CardPlay;
