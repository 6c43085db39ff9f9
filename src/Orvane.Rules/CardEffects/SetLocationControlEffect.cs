namespace Orvane.Rules;

public sealed class SetLocationControlEffect : CardEffect
{
    public SetLocationControlEffect() => possibleTargetTypes = [CardEffectTargetType.RegionsOrStructures];
}
