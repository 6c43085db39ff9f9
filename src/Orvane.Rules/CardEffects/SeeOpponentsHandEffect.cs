namespace Orvane.Rules;

public sealed class SeeOpponentsHandEffect : CardEffect
{
    public SeeOpponentsHandEffect() => possibleTargetTypes = [CardEffectTargetType.Sides];
}
