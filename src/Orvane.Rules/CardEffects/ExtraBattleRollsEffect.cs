namespace Orvane.Rules;

public sealed class ExtraBattleRollsEffect : CardEffect
{
    public ExtraBattleRollsEffect() => canBeAppliedInBattle = true;
}
