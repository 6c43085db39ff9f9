namespace Orvane.Rules;

/// <summary>Methods for effects that change the map. They return what the screens have to show.</summary>
public abstract partial class CardEffect
{
    /// <summary>Changes the gold and victory points of the sides, and the tension, after places have changed hands. Returns what to
    /// show.</summary>
    protected List<CardEffectGUIFeedback> pay(ScenarioController sc, List<SideResourcesTension> changes)
    {
        List<CardEffectGUIFeedback> shown = [];
        if (changes.Count == 0)
            return shown;
        if (sc.players.updateTreasury(changes))
            shown.Add(new(CardEffectGUIFeedbackType.TreasuryChange, this));
        if (sc.players.updateVPs(changes))
            shown.Add(new(CardEffectGUIFeedbackType.VPChange, this));
        if (SideResourcesTension.sumTIChanges(changes) is not 0 and var tension && sc.current is { } scenario)
        {
            scenario.tensionIndex += tension;
            shown.Add(new(CardEffectGUIFeedbackType.TensionIndexChange, this));
        }
        return shown;
    }

    /// <summary>Sets the victory points of the side, and records the change under the id of the card, so that the summary can name
    /// it.</summary>
    protected void setPoints(ScenarioController sc, QV_NationSide side, int points)
    {
        int before = side.victoryPoints;
        side.victoryPoints = points;
        if (side.victoryPoints - before is not 0 and var change)
            sc.statistics.addPointChange(sc.currentTurn, sc.players.current, new(card?.id ?? Guid.Empty, side.id, change));
    }

    /// <summary>Gives the region and its structure to the side. The garrison stays alive, so the caller must send it away.
    /// Returns what the sides gain and lose.</summary>
    protected static List<SideResourcesTension> handOver(
        ScenarioController sc,
        QV_Region region,
        QV_NationSide side,
        QV_Nation? structureNation = null
    )
    {
        // Hand over the structure before the region. If the region came first, the structure would change hands with it, and its garrison
        // would be killed.
        var nation = structureNation ?? (side.contains(region.originNation) ? region.originNation : side.mainNation);
        List<SideResourcesTension> changes = region.structure is { } structure
            ? structure.changeNationality(sc, nation, sc.nationSides.sideFor(structure.nation), side, killUnits: false)
            : [];
        changes.AddRange(
            region.changeNationality(sc, side, sc.current?.currentDate.date.Year ?? 0, includeStructure: true, structureNation)
        );
        return sc.notePoints(changes, region);
    }

    /// <summary>Moves the land units of a garrison that has to leave its structure into the region around it, if their side still holds the
    /// region. Units that can stay there do not have to be sent further away.</summary>
    protected static void comeOut(ScenarioController sc, QV_Structure structure)
    {
        if (sc.regions.withStructure(structure) is not { nationSide: { } side } region)
            return;
        var garrison = structure.toStack.withMainMoveDomain(DomainType.Land).withSide(side)!;
        garrison.removeUnit(region.rejected(garrison));
        if (garrison.isEmpty)
            return;
        garrison.removeFromHost();
        if (region.addStack(garrison, side) == null)
            region.placeStack(garrison);
    }

    /// <summary>Returns a record for each of the orders, which move units directly to another place. `CardPlay` then carries out the
    /// orders.</summary>
    protected IEnumerable<CardEffectGUIFeedback> teleports(IEnumerable<Reinforcement>? orders) =>
        (orders ?? []).Select(order => new CardEffectGUIFeedback(
            CardEffectGUIFeedbackType.TeleportUnits,
            new List<Reinforcement> { order },
            this
        ));

    protected List<CardEffectGUIFeedback> killUnits(ScenarioController sc, QV_UnitStackList? stacks)
    {
        List<CardEffectGUIFeedback> shown = [];
        foreach (var stack in stacks ?? new())
            shown.AddRange(killUnits(sc, stack) ?? []);
        return shown;
    }

    /// <summary>Kills those units of the stack that are on the map, and removes them from their places. Returns what to show.</summary>
    public List<CardEffectGUIFeedback>? killUnits(ScenarioController sc, QV_UnitStack? stack)
    {
        if (stack == null)
            return null;
        List<QV_Region> regions = [];
        foreach (var unit in stack.toUnit().Where(unit => unit.poolStatus == UnitStatusType.On_Map))
        {
            // Find the region first, because a unit that dies leaves its structure or transporter.
            var region = sc.regions.withStructure(sc.structures.withUnit(unit)) ?? sc.regions.regionWith(unit, false, true);
            sc.units.killUnit(unit, UnitDamageCause.Card, card?.id ?? Guid.Empty);
            if (region != null && !regions.Contains(region))
                regions.Add(region);
        }
        sc.removeDeadUnits();
        return [new(CardEffectGUIFeedbackType.UpdateRegionStacks, regions, this)];
    }

    protected static List<QV_Region> regionsOf(IEnumerable<QV_Unit> units, ScenarioController sc) =>
        [.. units.Select(unit => sc.regions.regionWith(unit, true, false)).OfType<QV_Region>().Distinct()];
}
