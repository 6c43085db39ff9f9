namespace Orvane.Rules;

public sealed class InflictDamagesBeforeBattleEffect : CardEffect
{
    public InflictDamagesBeforeBattleEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes = [CardEffectTargetType.UnitsEngagedInBattle];
    }
}
