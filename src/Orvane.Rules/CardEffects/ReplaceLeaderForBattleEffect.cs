namespace Orvane.Rules;

public sealed class ReplaceLeaderForBattleEffect : CardEffect
{
    public ReplaceLeaderForBattleEffect() => canBeAppliedInBattle = true;
}
