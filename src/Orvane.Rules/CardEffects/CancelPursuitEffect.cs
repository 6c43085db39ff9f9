namespace Orvane.Rules;

public sealed class CancelPursuitEffect : CardEffect
{
    public CancelPursuitEffect() => canBeAppliedInBattle = true;
}
