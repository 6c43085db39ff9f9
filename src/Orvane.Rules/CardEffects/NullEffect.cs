namespace Orvane.Rules;

/// <summary>Has no effect, but can always be applied.</summary>
public sealed class NullEffect : CardEffect
{
    public NullEffect() => canBeAppliedInBattle = true;

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) => true;
}
