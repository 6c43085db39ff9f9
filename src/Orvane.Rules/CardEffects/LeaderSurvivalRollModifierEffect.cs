namespace Orvane.Rules;

public sealed class LeaderSurvivalRollModifierEffect : CardEffect
{
    public LeaderSurvivalRollModifierEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes = [CardEffectTargetType.Units];
    }
}
