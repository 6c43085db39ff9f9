namespace Orvane.Rules;

public sealed class AddToBattleVPEffect : CardEffect
{
    public AddToBattleVPEffect() => canBeAppliedInBattle = true;
}
