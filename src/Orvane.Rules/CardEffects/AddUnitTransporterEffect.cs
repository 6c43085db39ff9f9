using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Loads units that are not on the map onto a transporter, which arrives in the next reinforcement phase.</summary>
public sealed class AddUnitTransporterEffect : CardEffect
{
    public AddUnitTransporterEffect()
    {
        activeUntilPhase = GamePhaseType.Reinforcements;
        possibleTargetTypes = [CardEffectTargetType.Units];
    }

    public QV_NationSide? side { get; set; }
    public QV_Unit? transporter { get; set; }
    public List<QV_Unit>? loadedUnits { get; set; }
    public LocationSelection? destination { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        side = Placeholder.from<QV_NationSide>(record, "sideId");
        transporter = Placeholder.from<QV_Unit>(record, "transportId");
        loadedUnits = createModelListFromDict<QV_Unit>(record, "loadedUnits");
        destination = LocationSelection.from(record, "destination");
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        side = sc.nationSides.registered(side);
        transporter = sc.units.registered(transporter);
        Placeholder.resolve(loadedUnits, id => sc.units[id]);
        destination?.updateIdModels(sc);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        side != null
        && side.Equals(card?.side)
        && transporter != null
        && destination is { type: not LocationType.Stacks }
        && destination.count(sc.regions, side) > 0
        && new Reinforcement(this, sc.currentTurn, sc.regions, card!).canBeApplied(sc, false, 0);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        foreach (var unit in loadedUnits ?? [])
            if (!unit.hasStatus(UnitStatusType.On_Map) && transporter!.addTransportedUnit(unit))
                sc.phases.the<ZUN_PhasePurchase>().withdraw(sc, new(unit));
        // If the side has already had its reinforcement phase this turn, the effect must stay active until the next one.
        if (ZUN_PhaseReinforcement.nextTurnFor(side, sc) > firstTurn)
            lockActivationTest();
        return [];
    }

    public override void onPhaseChanged(ScenarioController sc)
    {
        if (ZUN_PhaseReinforcement.nextTurnFor(side, sc) > firstTurn + 1)
            unlockActivationTest();
    }

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc)
    {
        if (transporter is not { poolStatus: not UnitStatusType.On_Map, transportedUnits: { } load })
            return null;
        foreach (var unit in load.toUnit())
        {
            transporter.removeTransportedUnit(unit);
            unit.poolStatus = unit.canBeBought ? UnitStatusType.In_Force_Pool : UnitStatusType.Not_Available;
        }
        return null;
    }
}
