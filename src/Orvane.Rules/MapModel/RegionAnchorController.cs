namespace Orvane.Rules;

/// <summary>The slots of one region, in order.</summary>
public class RegionAnchorController
{
    public List<RegionAnchor> anchors { get; } = [];

    public int count => anchors.Count;
    public RegionAnchor? this[Guid id] => anchors.Find(anchor => anchor.id == id);

    public RegionAnchor? firstAnchorType(RegionAnchorType type)
    {
        foreach (var anchor in anchors)
            if (anchor.type == type)
                return anchor;
        return null;
    }

    public RegionAnchorStructure? anchorStructure() => firstAnchorType(RegionAnchorType.Structure) as RegionAnchorStructure;

    public List<RegionAnchorUnit> anchorUnits() => [.. anchors.OfType<RegionAnchorUnit>()];

    List<RegionAnchorUnit> anchorUnits(Func<RegionAnchorUnit, bool> fits) => [.. anchors.OfType<RegionAnchorUnit>().Where(fits)];

    RegionAnchorUnit? firstAnchorUnit(Predicate<RegionAnchorUnit> fits)
    {
        foreach (var anchor in anchors)
            if (anchor is RegionAnchorUnit slot && fits(slot))
                return slot;
        return null;
    }

    public List<RegionAnchorUnit> anchorUnitsAllied(QV_NationSide? side) => anchorUnits(slot => slot.isAllied(side));

    public List<RegionAnchorUnit> anchorUnitsEnemy(QV_NationSide? side) => anchorUnits(slot => slot.isEnemy(side));

    public List<RegionAnchorUnit> anchorUnitsOccupied() => anchorUnits(slot => !slot.free);

    public RegionAnchorUnit? anchorUnit(QV_Unit? unit, bool includeTransported) =>
        firstAnchorUnit(slot => slot.contains(unit, includeTransported));

    /// <summary>The first slot that other units of the side can join. A garrison that has come out to fight is left out, because it returns
    /// to its town.</summary>
    public RegionAnchorUnit? firstAllied(QV_NationSide? side, DomainType domain) =>
        firstAnchorUnit(slot => slot.isAllied(side) && !slot.isHosted && (domain == DomainType.All || slot.mainMoveDomain == domain));

    public RegionAnchorUnit? firstAllied(QV_NationSide? side, DomainType mainDomain, List<DomainType>? altDomains) =>
        altDomains == null
            ? firstAllied(side, mainDomain)
            : altDomains.Prepend(mainDomain).Select(domain => firstAllied(side, domain)).FirstOrDefault(slot => slot != null);

    public RegionAnchorUnit? firstFree() => firstAnchorUnit(slot => slot.free);

    // Path searches call these two methods for every region. So they use plain loops, which allocate no memory.
    public RegionAnchorUnit? firstEnemy(QV_NationSide? side)
    {
        foreach (var anchor in anchors)
            if (anchor is RegionAnchorUnit slot && slot.isEnemy(side))
                return slot;
        return null;
    }

    public RegionAnchorUnit? firstOccupied(QV_NationSide? side)
    {
        foreach (var anchor in anchors)
            if (anchor is RegionAnchorUnit slot && slot.isAllied(side))
                return slot;
        return null;
    }

    public RegionAnchor addAnchor(RegionAnchorType type)
    {
        var anchor = create(type);
        anchors.Add(anchor);
        return anchor;
    }

    static RegionAnchor create(RegionAnchorType type) =>
        type switch
        {
            RegionAnchorType.UnitsStack => new RegionAnchorUnit(),
            RegionAnchorType.Structure => new RegionAnchorStructure(),
            RegionAnchorType.NationFlag => new RegionAnchorNationFlag(),
            RegionAnchorType.Bombed => new RegionAnchorBombed(),
            RegionAnchorType.SupplySource => new RegionAnchorSupply(),
            RegionAnchorType.Production => new RegionAnchorProduction(),
            RegionAnchorType.Resource => new RegionAnchorResource(),
            RegionAnchorType.BattleSymbol => new RegionAnchorBattle(),
            _ => new RegionAnchor(type),
        };

    /// <summary>Removes a slot. One that belongs to the scenario is only emptied and switched off.</summary>
    public bool removeAnchor(RegionAnchor? anchor)
    {
        if (anchor == null || this[anchor.id] is not { } kept)
            return false;
        if (!kept.isDefaultAnchor)
            return anchors.Remove(kept);
        kept.enabled = false;
        (kept as RegionAnchorUnit)?.resetUnits();
        return true;
    }

    /// <summary>Removes slots for units that are empty and were added during the game. Slots of the scenario stay.</summary>
    public void removeEmptied() => anchors.RemoveAll(anchor => anchor is RegionAnchorUnit { free: true, isDefaultAnchor: false });

    public void reset() => anchors.Clear();

    /// <summary>Leaves out slots whose units belong inside a structure or transporter, because these units are saved there.</summary>
    public Dictionary<string, object?> toDictionary() =>
        count == 0
            ? []
            : new()
            {
                ["anchors"] = anchors
                    .FindAll(anchor => anchor is not RegionAnchorUnit { isHosted: true, isDefaultAnchor: false })
                    .ConvertAll(anchor => (object?)anchor.toDictionary()),
            };

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null || !ParserUtil.find(dictionary, "anchors", out object? list))
            return false;
        foreach (var record in (list as List<object?> ?? []).OfType<Dictionary<string, object?>>())
            read(record);
        return true;
    }

    void read(Dictionary<string, object?> record)
    {
        if (this[QV_CoreModel.idFromDictionary(record)] is { } known)
        {
            known.fromDictionary(record);
            return;
        }
        var type = ParserUtil.getEnumFromDict(record, "type", RegionAnchorType.Undefined);
        if (type == RegionAnchorType.Undefined)
            return;

        // Scenarios have several types of fixed places for stacks. In the game they are all the same.
        bool isFixedPlace =
            type
            is RegionAnchorType.UnitsAirStackA
                or RegionAnchorType.UnitsAirStackB
                or RegionAnchorType.UnitsStackA
                or RegionAnchorType.UnitsStackB;
        var anchor = create(isFixedPlace ? RegionAnchorType.UnitsStack : type);
        anchor.fromDictionary(record);
        anchor.isDefaultAnchor |= isFixedPlace;
        if (anchor is RegionAnchorUnit { enabled: false } hidden)
            hidden.resetUnits();
        anchors.Add(anchor);
    }

    public void updateIdModels(ScenarioController sc)
    {
        foreach (var anchor in anchors)
            anchor.updateIdModels(sc);
    }
}
