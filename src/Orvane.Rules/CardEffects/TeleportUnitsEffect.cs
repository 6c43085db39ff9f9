namespace Orvane.Rules;

public sealed class TeleportUnitsEffect : CardEffect
{
    public TeleportUnitsEffect() => possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.Stacks, CardEffectTargetType.PreviousTarget];
}
