namespace Orvane.Rules;

public sealed class SideMoraleChangeEffect : CardEffect
{
    public SideMoraleChangeEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes = [CardEffectTargetType.Side];
    }
}
