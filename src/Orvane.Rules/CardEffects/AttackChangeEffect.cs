namespace Orvane.Rules;

public sealed class AttackChangeEffect : CardEffect
{
    public AttackChangeEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.Stacks, CardEffectTargetType.UnitsEngagedInBattle, CardEffectTargetType.PreviousTarget];
    }
}
