namespace Orvane.Rules;

public sealed class RemoveCardsEffect : CardEffect
{
    public RemoveCardsEffect() => canBeAppliedInBattle = true;
}
