namespace Orvane.Rules;

public sealed class NoLeaderBonusEffect : CardEffect
{
    public NoLeaderBonusEffect() => canBeAppliedInBattle = true;
}
