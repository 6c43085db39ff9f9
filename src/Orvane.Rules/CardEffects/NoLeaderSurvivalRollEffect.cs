namespace Orvane.Rules;

public sealed class NoLeaderSurvivalRollEffect : CardEffect
{
    public NoLeaderSurvivalRollEffect() => canBeAppliedInBattle = true;
}
