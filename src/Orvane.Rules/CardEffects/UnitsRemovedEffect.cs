namespace Orvane.Rules;

public sealed class UnitsRemovedEffect : CardEffect
{
    public UnitsRemovedEffect() => possibleTargetTypes = [CardEffectTargetType.Units];
}
