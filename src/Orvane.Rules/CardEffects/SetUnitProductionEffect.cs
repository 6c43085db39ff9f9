namespace Orvane.Rules;

public sealed class SetUnitProductionEffect : CardEffect
{
    public SetUnitProductionEffect() => possibleTargetTypes = [CardEffectTargetType.Units];
}
