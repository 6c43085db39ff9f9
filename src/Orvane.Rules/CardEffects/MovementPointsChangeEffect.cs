namespace Orvane.Rules;

public sealed class MovementPointsChangeEffect : CardEffect
{
    public MovementPointsChangeEffect() => possibleTargetTypes = [CardEffectTargetType.PreviousTarget, CardEffectTargetType.Stacks, CardEffectTargetType.Units];
}
