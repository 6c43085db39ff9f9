using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Gives regions or structures to a side, and sends the units of other sides away.</summary>
public sealed class SetLocationControlEffect : CardEffect
{
    public SetLocationControlEffect() => possibleTargetTypes = [CardEffectTargetType.RegionsOrStructures];

    public QV_NationSide? controllingSide { get; set; }
    public LocationSelection? location { get; set; }
    public List<SideDestinationArea>? destinations { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        controllingSide = Placeholder.from<QV_NationSide>(record, "sideId");
        location = LocationSelection.from(record, "location");
        destinations = destinationsIn(record);
    }

    /// <summary>Reads to which area the units of each side are sent.</summary>
    internal static List<SideDestinationArea>? destinationsIn(Dictionary<string, object?> record) =>
        getFromDict<IList>(record, "destinations")
            ?.OfType<Dictionary<string, object?>>()
            .Select(one => new SideDestinationArea(one))
            .ToList();

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        controllingSide = sc.nationSides.registered(controllingSide);
        location?.updateIdModels(sc);
        foreach (var destination in destinations ?? [])
            destination.updateIdModels(sc);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (!hasChoice || controllingSide is not { } side)
            return false;
        possibleTargets = location?.type switch
        {
            LocationType.Regions => location.regions(side)?.toList.FindAll(region => region.nationSide != side),
            LocationType.Structures => location.structures(side, sc.regions)?.toList.FindAll(structure => !side.contains(structure.nation)),
            _ => null,
        };
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => chooseTargets();

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var side = controllingSide!;
        var leaving = new QV_UnitStack();
        List<SideResourcesTension> changes = [];
        foreach (var region in targets as List<QV_Region> ?? [])
        {
            leaving.addUnit(region.units(true).withoutSide(side));
            changes.AddRange(handOver(sc, region, side));
        }
        foreach (var structure in targets as List<QV_Structure> ?? [])
        {
            leaving.addUnit(structure.toStack.withoutSide(side));
            comeOut(sc, structure);
            var previousSide = sc.nationSides.sideFor(structure.nation);
            changes.AddRange(
                sc.notePoints(
                    structure.changeNationality(sc, side.mainNation, previousSide, side, killUnits: false),
                    sc.regions.withStructure(structure)!
                )
            );
        }

        var orders = new TeleportOrders(sc, card);
        orders.toAreas(leaving, destinations);
        var shownAs =
            targets is List<QV_Region> ? CardEffectGUIFeedbackType.UpdateRegionSide : CardEffectGUIFeedbackType.UpdateStructureSide;
        // This record must come last, because it makes the card play check who owns the region. As long as units of other sides are there,
        // they would take the region back.
        return [.. pay(sc, changes), .. killUnits(sc, orders.rejected), .. teleports(orders.made), new(shownAs, targets, this)];
    }
}
