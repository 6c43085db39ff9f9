namespace Orvane.Rules;

public sealed class ForceBattleDicesEffect : CardEffect
{
    public ForceBattleDicesEffect() => canBeAppliedInBattle = true;
}
