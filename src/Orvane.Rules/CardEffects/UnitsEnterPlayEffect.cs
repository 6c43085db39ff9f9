using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Schedules units that are not on the map as reinforcements of their sides.</summary>
public sealed class UnitsEnterPlayEffect : CardEffect
{
    public UnitsEnterPlayEffect()
    {
        activeUntilPhase = GamePhaseType.Reinforcements;
        possibleTargetTypes = [CardEffectTargetType.Units];
    }

    public bool initiallyAltered { get; set; }
    public QV_Unit? targetUnit { get; set; }
    public bool onlyWithTarget { get; set; }
    public bool replaceUnit { get; set; }
    public ReinforcementDestination destinationType { get; set; }
    public QV_Region? destRegion { get; set; }
    public QV_StructureList? destStructures { get; set; }
    public string destArea { get; set; } = "";
    public bool ifRegionControlled { get; set; }
    public bool destMustBeEnnemyFree { get; set; }
    public ChoiceType destChoice { get; set; } = ChoiceType.NoChoice;
    public bool ifRegionHasStructure { get; set; }
    public StructureTypeCondOption structureType { get; set; }
    public bool arrivesInRegionStructure { get; set; }
    public bool destMustBeSupplied { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        initiallyAltered = flag("initiallyReduced");
        targetUnit = Placeholder.from<QV_Unit>(record, has(record, "withUnit") ? "withUnit" : "withLeader");
        if (targetUnit != null)
            (onlyWithTarget, replaceUnit) = (flag("onlyWithUnit"), flag("replaceUnit"));
        if (onlyWithTarget)
            return;

        destinationType = getEnumFromDict(record, "destinationType", ReinforcementDestination.None);
        destMustBeSupplied = flag("destSupplied");
        switch (destinationType)
        {
            case ReinforcementDestination.OnUserChoosenRegion:
                destArea = getStringFromDict(record, "destArea", "");
                break;
            case ReinforcementDestination.OnSpecifiedStructure:
                destStructures = new(createModelListFromDict<QV_Structure>(record, "destStructIds"));
                break;
            case ReinforcementDestination.OnSpecifiedRegion:
                destRegion = Placeholder.from<QV_Region>(record, "destRegionId");
                break;
        }
        if (destinationType is ReinforcementDestination.OnSpecifiedRegion or ReinforcementDestination.OnUserChoosenRegion)
        {
            (ifRegionControlled, destMustBeEnnemyFree, ifRegionHasStructure) = (
                flag("ifRegionOwned"),
                flag("ifRegionFree"),
                flag("ifRegionHasStruct")
            );
            if (ifRegionHasStructure)
            {
                structureType = getEnumFromDict(record, "structType", StructureTypeCondOption.None);
                arrivesInRegionStructure = flag("arriveInStructure");
            }
        }
        if (
            destinationType
            is not (ReinforcementDestination.None or ReinforcementDestination.OnSpecifiedRegion or ReinforcementDestination.OnBiggestStack)
        )
            destChoice = getEnumFromDict(record, "destChoice", ChoiceType.NoChoice);

        bool flag(string key) => getBooleanFromDict(record, key, false);
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        targetUnit = sc.units.registered(targetUnit);
        destRegion = sc.regions.registered(destRegion);
        if (destStructures != null)
            destStructures = new(destStructures.Select(structure => sc.structures[structure.id]).OfType<QV_Structure>());
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        arrivals(sc).Any();

    /// <summary>Returns a reinforcement for each side that can bring in some of its units.</summary>
    IEnumerable<Reinforcement> arrivals(ScenarioController sc) =>
        from side in sc.nationSides.sidesFor(unitSelection?.units().withoutStatus(UnitStatusType.On_Map).nations) ?? []
        let arrival = new Reinforcement(this, side, sc, card!)
        where arrival.canBeApplied(sc, false, 0)
        select arrival;

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        foreach (var arrival in arrivals(sc).ToList())
        {
            arrival.drawUnits(targetChoice);
            arrival.turnNumber = ZUN_PhaseReinforcement.nextTurnFor(arrival.side, sc);
            sc.phases.the<ZUN_PhaseReinforcement>().addReinforcement(arrival);
            lockActivationTest();
        }
        return [];
    }

    // The effect stops waiting for reinforcements whose phase is over, even if that phase was skipped.
    public override void onPhaseChanged(ScenarioController sc)
    {
        int awaited = sc.phases.the<ZUN_PhaseReinforcement>().countAwaited(this, sc);
        while (activationTestLock > awaited)
            unlockActivationTest();
    }

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc)
    {
        sc.phases.the<ZUN_PhaseReinforcement>().removeReinforcements(this);
        return null;
    }
}
