namespace Orvane.Rules;

public sealed class ForbidDomainMovesEffect : CardEffect
{
    public ForbidDomainMovesEffect() => possibleTargetTypes = [CardEffectTargetType.Sides];
}
