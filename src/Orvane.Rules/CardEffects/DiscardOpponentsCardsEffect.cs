namespace Orvane.Rules;

public sealed class DiscardOpponentsCardsEffect : CardEffect;
