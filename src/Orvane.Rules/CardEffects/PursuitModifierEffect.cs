using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Changes the attack of one side in the pursuit.</summary>
public sealed class PursuitModifierEffect : PursuitEffect
{
    static readonly DomainType[] domains = [DomainType.Air, DomainType.Land, DomainType.Sea, DomainType.Space];

    public PursuitModifierEffect() => possibleTargetTypes = [CardEffectTargetType.Side];

    public CardPlaySide targetSide { get; set; }

    public override bool isForPursuers => targetSide == CardPlaySide.SideSelf;

    public bool isBonusForSide(CardPlaySide side) => side == targetSide && valueChange?.getValue() > 0;

    public bool isMalusForSide(CardPlaySide side) => side == targetSide && valueChange?.getValue() < 0;

    protected override void define(Dictionary<string, object?> record) =>
        targetSide = getEnumFromDict(record, "side", CardPlaySide.SideSelf);

    // The card cannot change the attack of the side that flees, because that side does not pursue.
    protected override bool canChange(BattleController bc, ScenarioController sc) =>
        valueChange != null && getBattleRole(targetSide, sc, bc) != bc.lastSideInRout;

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        var role = getBattleRole(targetSide, sc, bc);
        var units = bc.playerCombatUnits(role, true, true)?.toUnit() ?? [];
        foreach (var unit in units)
        foreach (var domain in domains.Where(unit.hasCombatDomain))
            unit.addModificator(
                forBattle(
                    Modificator.getUnitEffectForCombatDomain(domain),
                    ModificatorType.Alteration,
                    $"CardModificator_Pursuit{domain}CF",
                    valueChange!.getModificatorValue(unit.combatFactor(domain, role, false)),
                    removable: true
                )
            );
        modifiedModels = units;
        return null;
    }
}
