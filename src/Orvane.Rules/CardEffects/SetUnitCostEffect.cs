namespace Orvane.Rules;

public sealed class SetUnitCostEffect : CardEffect
{
    public SetUnitCostEffect() => possibleTargetTypes = [CardEffectTargetType.Units];
}
