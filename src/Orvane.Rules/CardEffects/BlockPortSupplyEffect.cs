namespace Orvane.Rules;

public sealed class BlockPortSupplyEffect : CardEffect;
