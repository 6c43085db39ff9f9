namespace Orvane.Rules;

public sealed class ChangeAnonymousUnitsStatusEffect : CardEffect;
