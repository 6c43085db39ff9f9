namespace Orvane.Rules;

public sealed class MultiplyBattleVPEffect : CardEffect
{
    public MultiplyBattleVPEffect() => canBeAppliedInBattle = true;
}
