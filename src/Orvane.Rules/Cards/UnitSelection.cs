namespace Orvane.Rules;

/// <summary>Selects those of the listed units that have the required morale, nation and side.</summary>
public sealed class UnitSelection
{
    public List<QV_Unit>? combatUnits { get; private set; }
    public List<QV_Unit>? supportUnits { get; private set; }
    public List<QV_Unit>? leaders { get; private set; }
    public QV_NationSide? side { get; private set; }
    public List<QV_Nation>? nations { get; private set; }

    /// <summary>Domains and roles are read, but do not restrict the selection.</summary>
    public List<DomainType>? domains { get; private set; }
    public List<UnitRoleType>? roles { get; private set; }
    public bool moraleCondition { get; private set; }
    public int minMorale { get; private set; }
    public int maxMorale { get; private set; }

    /// <summary>Reads the selection with this key. Null if there is none.</summary>
    public static UnitSelection? from(Dictionary<string, object?>? holder, string key)
    {
        var selection = new UnitSelection();
        return selection.fromDictionary(ParserUtil.getFromDict<Dictionary<string, object?>>(holder, key)) ? selection : null;
    }

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        side = Placeholder.from<QV_NationSide>(dictionary, "sideId");
        moraleCondition = ParserUtil.getBooleanFromDict(dictionary, "moraleCondition", false);
        if (moraleCondition)
        {
            minMorale = ParserUtil.getInt32FromDict(dictionary, "minMorale", 0);
            maxMorale = ParserUtil.getInt32FromDict(dictionary, "maxMorale", 0);
        }
        domains = filled(ParserUtil.createEnumListFromDict(dictionary, "domains", DomainType.None));
        roles = filled(ParserUtil.createEnumListFromDict(dictionary, "roles", UnitRoleType.None));
        combatUnits = filled(ParserUtil.createModelListFromDict<QV_Unit>(dictionary, "combatUnits"));
        supportUnits = filled(ParserUtil.createModelListFromDict<QV_Unit>(dictionary, "supportUnits"));
        leaders = filled(ParserUtil.createModelListFromDict<QV_Unit>(dictionary, "leaders"));
        nations = filled(ParserUtil.createModelListFromDict<QV_Nation>(dictionary, "nations"));
        return true;
    }

    static List<T>? filled<T>(List<T>? list) => list is { Count: > 0 } ? list : null;

    public void updateIdModels(ScenarioController sc)
    {
        side = sc.nationSides.registered(side);
        Placeholder.resolve(nations, sc.nationSides.nationFor);
        Placeholder.resolve(combatUnits, id => sc.units[id]);
        Placeholder.resolve(supportUnits, id => sc.units[id]);
        Placeholder.resolve(leaders, id => sc.units[id]);
    }

    public QV_UnitStack units()
    {
        var listed = new QV_UnitStack();
        listed.addUnit(combatUnits).addUnit(supportUnits).addUnit(leaders);
        return new(listed.toUnit().FindAll(passes));
    }

    bool passes(QV_Unit unit) =>
        (!moraleCondition || (unit.moral(true) is var morale && minMorale <= morale && morale <= maxMorale))
        && (nations == null || (unit.nation is { } nation && nations.Contains(nation)))
        && (side == null || side.contains(unit.nation));

    public override string ToString() =>
        $"[UnitSelection: combatUnits={combatUnits?.Count}, supportUnits={supportUnits?.Count}, leaders={leaders?.Count}, side={side?.name}, "
        + $"nations={nations?.Count}, domains={domains?.Count}, roles={roles?.Count}, moraleCondition={moraleCondition}, minMorale={minMorale}, maxMorale={maxMorale}]";
}
