namespace Orvane.Rules;

public sealed class ExamineDeckEffect : CardEffect;
