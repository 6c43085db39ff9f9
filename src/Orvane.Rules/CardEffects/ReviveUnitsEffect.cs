namespace Orvane.Rules;

public sealed class ReviveUnitsEffect : CardEffect
{
    public ReviveUnitsEffect() => possibleTargetTypes = [CardEffectTargetType.Units];
}
