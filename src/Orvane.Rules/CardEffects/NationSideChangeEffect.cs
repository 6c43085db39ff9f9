namespace Orvane.Rules;

public sealed class NationSideChangeEffect : CardEffect
{
    public NationSideChangeEffect() => possibleTargetTypes = [CardEffectTargetType.Nations];
}
