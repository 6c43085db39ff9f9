namespace Orvane.Rules;

public sealed class IgnoreUnitsForBattleEffect : CardEffect
{
    public IgnoreUnitsForBattleEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.UnitsEngagedInBattle];
    }
}
