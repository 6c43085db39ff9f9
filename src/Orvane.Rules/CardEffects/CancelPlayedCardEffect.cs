namespace Orvane.Rules;

public sealed class CancelPlayedCardEffect : CardEffect
{
    public CancelPlayedCardEffect()
    {
        canBeAppliedInBattle = true;
        canBeAppliedInSiege = true;
    }
}
