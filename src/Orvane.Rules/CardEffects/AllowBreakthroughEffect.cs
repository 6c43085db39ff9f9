namespace Orvane.Rules;

public sealed class AllowBreakthroughEffect : CardEffect
{
    public AllowBreakthroughEffect() => canBeAppliedInBattle = true;
}
