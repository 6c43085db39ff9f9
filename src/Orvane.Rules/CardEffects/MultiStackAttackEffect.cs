namespace Orvane.Rules;

public sealed class MultiStackAttackEffect : CardEffect
{
    public MultiStackAttackEffect() => possibleTargetTypes = [CardEffectTargetType.Side];
}
