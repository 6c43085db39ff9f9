namespace Orvane.Rules;

public sealed class NullEffect : CardEffect
{
    public NullEffect() => canBeAppliedInBattle = true;
}
