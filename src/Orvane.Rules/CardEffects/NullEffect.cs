namespace Orvane.Rules;

/// <summary>Does nothing, and can always do it.</summary>
public sealed class NullEffect : CardEffect
{
    public NullEffect() => canBeAppliedInBattle = true;

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) => true;
}
