namespace Orvane.Rules;

public sealed class SideShootsFirstEffect : CardEffect
{
    public SideShootsFirstEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes = [CardEffectTargetType.Side];
    }
}
