namespace Orvane.Rules;

public sealed class NoBattleRollEffect : CardEffect
{
    public NoBattleRollEffect() => canBeAppliedInBattle = true;
}
