namespace Orvane.Rules;

public sealed class DrawExtraCardsEffect : CardEffect;
