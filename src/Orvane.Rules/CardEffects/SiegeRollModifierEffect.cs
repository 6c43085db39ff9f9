namespace Orvane.Rules;

public sealed class SiegeRollModifierEffect : CardEffect
{
    public SiegeRollModifierEffect()
    {
        canBeAppliedInSiege = true;
        possibleTargetTypes = [CardEffectTargetType.Side];
    }
}
