using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Changes the battle at hand through modifiers that the battle reads before its next step.</summary>
public abstract class BattleEffect : CardEffect
{
    protected BattleEffect() => canBeAppliedInBattle = true;

    protected virtual bool isTimely(BattleController bc) => bc.canPlayNonPursuitCards;

    protected virtual bool canChange(BattleController bc, ScenarioController sc) => true;

    /// <summary>Answers what there is to see, if anything.</summary>
    protected abstract CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc);

    protected sealed override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        bc != null && isTimely(bc) && canChange(bc, sc);

    protected sealed override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc) =>
        bc == null ? null
        : change(bc, sc) is { } shown ? [shown]
        : [];

    protected Modificator forBattle(
        ModificatorEffectType effect,
        ModificatorType type,
        string descriptionKey,
        double value = 0,
        bool removable = false
    ) =>
        modificator(effect, type, descriptionKey, value, removable) with
        {
            phase = GamePhaseType.Battle,
            duration = ModificatorDurationType.NextPhase,
        };

    /// <summary>Also to the side's combat units, which lose it with the end of the effect, whatever becomes of the battle.</summary>
    protected void placeForSide(BattleController bc, BattleRole role, Modificator mod)
    {
        bc.addModificator(mod, role);
        modifiedModels = bc.playerCombatUnits(role, true, true)?.toUnit();
    }

    /// <summary>The battles that an effect is meant for; all of them when the record names none.</summary>
    internal static DomainType domainOf(Dictionary<string, object?> record) =>
        getEnumFromDict(record, "battleDomain", DomainType.None) is not DomainType.None and var domain ? domain : DomainType.All;

    protected static bool isOf(DomainType domain, BattleController bc) => domain == DomainType.All || domain == bc.domain;
}
