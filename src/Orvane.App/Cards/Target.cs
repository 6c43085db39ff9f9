namespace Orvane.App;

/// <summary>Something that a card may act on: how it stands in a list, and where it is on the map.</summary>
sealed record Target(object item, string name, string note, QV_UnitStack? units, QV_Region? region)
{
    public static Target of(object item, ScenarioController sc) =>
        item switch
        {
            QV_UnitStackList stack => ofStack(stack.toStack(), item, sc),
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

    static Target ofStack(QV_UnitStack units, object item, ScenarioController sc)
    {
        var region = regionOf(units[0], sc);
        bool isSecret = units.isHidden() && sc.personHere?.owns(units.nation) != true;
        // One may stand in the town and another before it.
        string name =
            region?.structure is { } town && town.contains(units[0]) ? L.str("CardsGUI_Garrison", L.str(town.name)) : PlaceWords.of(region);
        return new(item, name, isSecret ? "" : L.str("CardsGUI_UnitCount", StackFace.strengthOf(units)), units, region);
    }

    /// <summary>He sees the place. Of others' troops neither those that hide there nor those in a town.</summary>
    public bool isKnownTo(QV_Player? reader, WarSight sight) =>
        reader?.owns(units) == true || (units == null || !units.isHidden() && !isInTown) && sight.isKnown(reader, region);

    static QV_Region? regionOf(QV_Unit? unit, ScenarioController sc) => sc.regions.regionWith(unit, true, true);

    /// <summary>Its counter as it stands on the map, or the flag of whoever holds it.</summary>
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

    /// <summary>Who stands in a town, or a town itself, is found at its plate.</summary>
    public bool isInTown => item is QV_Structure || region?.structure?.contains(units?[0]) == true;

    public bool stands(RegionAnchorUnitView counter) => units is { isEmpty: false } && counter.units.contains(units[0]);
}
