namespace Orvane.Rules;

public sealed class RemoveStructuresEffect : CardEffect
{
    public RemoveStructuresEffect() => possibleTargetTypes = [CardEffectTargetType.Structures];
}
