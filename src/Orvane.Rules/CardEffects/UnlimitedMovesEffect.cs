namespace Orvane.Rules;

public sealed class UnlimitedMovesEffect : CardEffect
{
    public UnlimitedMovesEffect() => possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.Stacks];
}
