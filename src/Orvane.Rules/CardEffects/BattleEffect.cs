using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Changes the current battle by modifiers, which the battle reads before its next step.</summary>
public abstract class BattleEffect : CardEffect
{
    protected BattleEffect() => canBeAppliedInBattle = true;

    protected virtual bool isTimely(BattleController bc) => bc.canPlayNonPursuitCards;

    protected virtual bool canChange(BattleController bc, ScenarioController sc) => true;

    /// <summary>Changes the battle. Returns what to show to the players, or null if there is nothing to show.</summary>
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

    /// <summary>Places the modifier on the side and on its combat units. The units lose it when the effect ends,
    /// even if the battle is already over.</summary>
    protected void placeForSide(BattleController bc, BattleRole role, Modificator mod)
    {
        bc.addModificator(mod, role);
        modifiedModels = bc.playerCombatUnits(role, true, true)?.toUnit();
    }

    /// <summary>The domain of the battles in which the effect can be used. All domains if the record names none.</summary>
    internal static DomainType domainOf(Dictionary<string, object?> record) =>
        getEnumFromDict(record, "battleDomain", DomainType.None) is not DomainType.None and var domain ? domain : DomainType.All;

    protected static bool isOf(DomainType domain, BattleController bc) => domain == DomainType.All || domain == bc.domain;
}
