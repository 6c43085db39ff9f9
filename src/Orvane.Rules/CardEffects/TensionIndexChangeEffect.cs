namespace Orvane.Rules;

public sealed class TensionIndexChangeEffect : CardEffect
{
    public TensionIndexChangeEffect()
    {
        canBeAppliedInBattle = true;
        canBeAppliedInSiege = true;
        instantaneous = true;
    }
}
