namespace Orvane.Rules;

/// <summary>Changes the morale of all units of a side in its battles.</summary>
public sealed class SideMoraleChangeEffect : SideBattleEffect
{
    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        playerRole != BattleRole.None && base.canBeAppliedImpl(sc, bc, prevTargetType);

    protected override IEnumerable<ModificatorEffectType> effects =>
        [
            playerRole switch
            {
                BattleRole.Attacker => ModificatorEffectType.SideMoraleChangeAttacker,
                BattleRole.Defender => ModificatorEffectType.SideMoraleChangeDefender,
                _ => ModificatorEffectType.SideMoraleChange,
            },
        ];
}
