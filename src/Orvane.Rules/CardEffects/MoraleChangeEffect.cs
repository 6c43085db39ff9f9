namespace Orvane.Rules;

public sealed class MoraleChangeEffect : CardEffect
{
    public MoraleChangeEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.Stacks, CardEffectTargetType.UnitsEngagedInBattle, CardEffectTargetType.PreviousTarget];
    }
}
