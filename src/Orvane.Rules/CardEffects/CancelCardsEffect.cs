namespace Orvane.Rules;

public sealed class CancelCardsEffect : CardEffect
{
    public CancelCardsEffect() => canBeAppliedInBattle = true;
}
