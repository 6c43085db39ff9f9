namespace Orvane.Rules;

public sealed class ForbidCardPlayEffect : CardEffect
{
    public ForbidCardPlayEffect() => canBeAppliedInBattle = true;
}
