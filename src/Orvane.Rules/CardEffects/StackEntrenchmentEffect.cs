namespace Orvane.Rules;

public sealed class StackEntrenchmentEffect : CardEffect
{
    public StackEntrenchmentEffect() => possibleTargetTypes = [CardEffectTargetType.Stacks];
}
