namespace Orvane.Rules;

public sealed class RetreatEffect : CardEffect
{
    public RetreatEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes = [CardEffectTargetType.Side];
    }
}
