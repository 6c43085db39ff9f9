namespace Orvane.Rules;

public sealed class RevealHiddenUnitsEffect : CardEffect;
