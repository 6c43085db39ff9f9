namespace Orvane.Rules;

public abstract partial class CardCondition;
