namespace Orvane.Rules;

public sealed class HealUnitsEffect : CardEffect
{
    public HealUnitsEffect() => possibleTargetTypes = [CardEffectTargetType.Units];
}
