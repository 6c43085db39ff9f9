namespace Orvane.App;

/// <summary>A possible target of a card, with its name for the list and its place on the map.</summary>
sealed record Target(object item, string name, string note, QV_UnitStack? units, QV_Region? region)
{
    /// <param name="reader">The player who reads the note about the target.</param>
    public static Target of(object item, ScenarioController sc, QV_Player? reader) =>
        item switch
        {
            QV_UnitStackList stack => ofStack(stack.toStack(), item, sc, reader),
            QV_Unit unit => new(item, L.str(unit.name), L.nameOf(regionOf(unit, sc)), new(unit), regionOf(unit, sc)),
            QV_Region region => new(item, PlaceWords.of(region), L.nameOf(region.terrain), null, region),
            QV_Structure town => new(
                item,
                L.str(town.name),
                L.nameOf(sc.regions.withStructure(town)),
                null,
                sc.regions.withStructure(town)
            ),
            _ => new(item, item.ToString() ?? "", "", null, null),
        };

    static Target ofStack(QV_UnitStack units, object item, ScenarioController sc, QV_Player? reader)
    {
        var region = regionOf(units[0], sc);
        bool isSecret = units.isHidden() && reader?.owns(units.nation) != true;
        // Stacks inside a town are listed with the name of the town, because there may be another stack outside it.
        string name =
            region?.structure is { } town && town.contains(units[0]) ? L.str("CardsGUI_Garrison", L.str(town.name)) : PlaceWords.of(region);
        return new(item, name, isSecret ? "" : L.str("CardsGUI_UnitCount", StackFace.strengthOf(units)), units, region);
    }

    /// <summary>Whether the player may know about the target. Hidden units and units in a town are known only to their owner.</summary>
    public bool isKnownTo(QV_Player? reader, WarSight sight) =>
        reader?.owns(units) == true || (units == null || !units.isHidden() && !isInTown) && sight.isKnown(reader, region);

    static QV_Region? regionOf(QV_Unit? unit, ScenarioController sc) => sc.regions.regionWith(unit, true, true);

    /// <summary>Returns a small picture of the target for the list: the counter of the units, or the flag of the side that holds the region
    /// or town.</summary>
    public Node face(Map map)
    {
        if (units == null)
            return new FlagFace(SideLooks.of(item is QV_Structure town ? GM.nationSides.sideFor(town.nation) : region?.nationSide))
            {
                size = new(44, 29),
            };
        var face = new CounterFace { side = SideLook.neutral };
        StackFace.dress(face, units, map);
        return face;
    }

    /// <summary>Whether the target is a town or is inside one. It is then marked at the town's name on the map.</summary>
    public bool isInTown => item is QV_Structure || region?.structure?.contains(units?[0]) == true;

    public bool stands(RegionAnchorUnitView counter) => units is { isEmpty: false } && counter.units.contains(units[0]);
}
