namespace Orvane.Rules;

public sealed class ForbidHiddenUnitsEffect : CardEffect;
