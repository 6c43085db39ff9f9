namespace Orvane.Rules;

public sealed class SideIncomeChangeEffect : CardEffect
{
    public SideIncomeChangeEffect()
    {
        canBeAppliedInBattle = true;
        instantaneous = true;
        possibleTargetTypes = [CardEffectTargetType.Side];
    }
}
