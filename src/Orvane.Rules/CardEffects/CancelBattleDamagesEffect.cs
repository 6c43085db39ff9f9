namespace Orvane.Rules;

public sealed class CancelBattleDamagesEffect : CardEffect
{
    public CancelBattleDamagesEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes = [CardEffectTargetType.Side];
    }
}
