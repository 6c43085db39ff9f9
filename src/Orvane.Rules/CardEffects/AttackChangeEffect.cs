using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Changes the attack of chosen units, either as long as the effect lasts or in the first
/// round of every battle this turn.</summary>
public sealed class AttackChangeEffect : CombatForcesEffect
{
    /// <summary>The units' attack changes only against enemies in these domains.</summary>
    public List<DomainType> combatDomains { get; set; } = [];

    protected override string complement => "CardsGUI_CF";

    protected override bool fits(QV_Unit unit) => base.fits(unit) && combatDomains.Exists(unit.hasCombatDomain);

    protected override bool isOffered(QV_UnitStackList stack) => stack.toUnit().Exists(fits);

    protected override void define(Dictionary<string, object?> record)
    {
        base.define(record);
        combatDomains = createEnumListFromDict(record, "attackDomains", DomainType.None)?.FindAll(domain => domain != DomainType.None)
            ?? [];
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        combatDomains.Count > 0 && base.canBeAppliedImpl(sc, bc, prevTargetType);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        if (duration!.type != CardEffectDurationType.ThisTurn1stRounds)
            return base.applyImpl(sc, bc);
        var units = getModelsToModify(fits);
        if (units.Count == 0)
            return null;

        // This modifier lists the units. Each battle reads the list and changes the attack of these units in its first round.
        var marker = modificator(
            ModificatorEffectType.BattleFirstRoundAttackChange,
            goodOrBad(valueChange!.getValue()),
            "CardModificator_BattleFirstRoundAttackChange"
        ) with
        {
            refIds = units.ConvertAll(unit => unit.id),
        };
        bc?.addModificator(marker);
        sc.phases.the<ZUN_PhaseBattle>().addModificator(marker);
        modifiedModels = units;
        return [];
    }

    protected override void applyToUnit(QV_Unit unit) => applyToUnit(unit, firstRound: false);

    public void applyToUnit(QV_Unit unit, bool firstRound)
    {
        foreach (var domain in combatDomains)
        {
            if (!unit.hasCombatDomain(domain))
                continue;
            int value = valueChange!.getModificatorValue(unit.combatFactor(domain, BattleRole.Attacker, false));
            if (value == 0)
                continue;
            var effect = firstRound ? firstRoundEffect(domain) : Modificator.getUnitEffectForCombatDomain(domain);
            unit.addModificator(
                modificator(effect, goodOrBad(value), $"CardModificator_{domain}CF", value) with
                {
                    phase = GamePhaseType.Battle,
                }
            );
        }
    }

    static ModificatorEffectType firstRoundEffect(DomainType domain) =>
        domain switch
        {
            DomainType.Land => ModificatorEffectType.LandAttackModifierFirstRound,
            DomainType.Sea => ModificatorEffectType.SeaAttackModifierFirstRound,
            DomainType.Air => ModificatorEffectType.AirAttackModifierFirstRound,
            _ => ModificatorEffectType.SpaceAttackModifierFirstRound,
        };

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc)
    {
        sc.phases.the<ZUN_PhaseBattle>().removeModificators(id, true);
        return [];
    }
}
