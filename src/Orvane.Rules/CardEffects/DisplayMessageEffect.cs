namespace Orvane.Rules;

public sealed class DisplayMessageEffect : CardEffect
{
    public DisplayMessageEffect()
    {
        canBeAppliedInBattle = true;
        canBeAppliedInSiege = true;
    }
}
