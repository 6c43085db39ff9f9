namespace Orvane.Rules;

public sealed class DiscoveryRollModifierEffect : CardEffect;
