namespace Orvane.Rules;

public sealed class VPChangeEffect : CardEffect
{
    public VPChangeEffect()
    {
        canBeAppliedInBattle = true;
        instantaneous = true;
        possibleTargetTypes = [CardEffectTargetType.Units];
    }
}
