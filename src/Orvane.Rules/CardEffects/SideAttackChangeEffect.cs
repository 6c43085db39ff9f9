using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Changes the attack of all units of a side in its battles, in certain domains.</summary>
public sealed class SideAttackChangeEffect : SideBattleEffect
{
    public List<DomainType> combatDomains { get; set; } = [];

    protected override void define(Dictionary<string, object?> record)
    {
        base.define(record);
        combatDomains = createEnumListFromDict(record, "attackDomains", DomainType.None)?.FindAll(domain => domain != DomainType.None)
            ?? [];
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        combatDomains.Count > 0 && base.canBeAppliedImpl(sc, bc, prevTargetType);

    protected override IEnumerable<ModificatorEffectType> effects =>
        combatDomains.Select(getModificatorEffectType).Where(effect => effect != ModificatorEffectType.None);

    public ModificatorEffectType getModificatorEffectType(DomainType domain) =>
        (playerRole, domain) switch
        {
            (BattleRole.Both, DomainType.Land) => ModificatorEffectType.SideLandAttackChange,
            (BattleRole.Both, DomainType.Sea) => ModificatorEffectType.SideSeaAttackChange,
            (BattleRole.Both, DomainType.Air) => ModificatorEffectType.SideAirAttackChange,
            (BattleRole.Both, DomainType.Space) => ModificatorEffectType.SideSpaceAttackChange,
            (BattleRole.Attacker, DomainType.Land) => ModificatorEffectType.SideLandAttackChangeAttacker,
            (BattleRole.Attacker, DomainType.Sea) => ModificatorEffectType.SideSeaAttackChangeAttacker,
            (BattleRole.Attacker, DomainType.Air) => ModificatorEffectType.SideAirAttackChangeAttacker,
            (BattleRole.Attacker, DomainType.Space) => ModificatorEffectType.SideSpaceAttackChangeAttacker,
            (BattleRole.Defender, DomainType.Land) => ModificatorEffectType.SideLandAttackChangeDefender,
            (BattleRole.Defender, DomainType.Sea) => ModificatorEffectType.SideSeaAttackChangeDefender,
            (BattleRole.Defender, DomainType.Air) => ModificatorEffectType.SideAirAttackChangeDefender,
            (BattleRole.Defender, DomainType.Space) => ModificatorEffectType.SideSpaceAttackChangeDefender,
            _ => ModificatorEffectType.None,
        };
}
