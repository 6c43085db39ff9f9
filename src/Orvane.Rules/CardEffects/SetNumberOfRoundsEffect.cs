namespace Orvane.Rules;

public sealed class SetNumberOfRoundsEffect : CardEffect
{
    public SetNumberOfRoundsEffect() => canBeAppliedInBattle = true;
}
