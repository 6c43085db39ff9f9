namespace Orvane.Rules;

public sealed class SupplyStackEffect : CardEffect;
