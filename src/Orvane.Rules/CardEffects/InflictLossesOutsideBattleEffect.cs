namespace Orvane.Rules;

public sealed class InflictLossesOutsideBattleEffect : CardEffect
{
    public InflictLossesOutsideBattleEffect() => possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.Stacks];
}
