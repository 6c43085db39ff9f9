namespace Orvane.Rules;

public sealed class DelayReinforcementsEffect : CardEffect;
