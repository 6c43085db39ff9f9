namespace Orvane.Rules;

public sealed class LockUnitsEffect : CardEffect
{
    public LockUnitsEffect() => possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.Stacks, CardEffectTargetType.PreviousTarget];
}
