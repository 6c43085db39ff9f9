namespace Orvane.Rules;

public sealed class PursuitModifierEffect : CardEffect
{
    public PursuitModifierEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes = [CardEffectTargetType.Side];
    }
}
