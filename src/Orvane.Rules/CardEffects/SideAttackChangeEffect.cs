namespace Orvane.Rules;

public sealed class SideAttackChangeEffect : CardEffect
{
    public SideAttackChangeEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes = [CardEffectTargetType.Side];
    }
}
