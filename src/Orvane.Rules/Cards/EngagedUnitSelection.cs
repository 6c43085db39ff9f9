namespace Orvane.Rules;

/// <summary>Selects some of the units that take part in the current battle.</summary>
public sealed class EngagedUnitSelection
{
    /// <summary>The side whose units are selected.</summary>
    public CardPlaySide targetStack { get; private set; }
    public List<UnitRoleType>? roles { get; private set; }
    public List<UnitCategoryType>? categories { get; private set; }
    public List<DomainType>? domains { get; private set; }
    public List<QV_Nation>? nations { get; private set; }

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        targetStack = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(dictionary, "targetStack", ""), CardPlaySide.SideSelf);
        roles = ParserUtil.createEnumListFromDict(dictionary, "roles", UnitRoleType.None)?.FindAll(role => role != UnitRoleType.None);
        categories = ParserUtil.createEnumListFromDict(dictionary, "categories", UnitCategoryType.Combat);
        domains = ParserUtil.createEnumListFromDict(dictionary, "domains", DomainType.None)?.FindAll(domain => domain != DomainType.None);
        nations = ParserUtil.createModelListFromDict<QV_Nation>(dictionary, "nations");
        return true;
    }

    public void updateIdModels(ScenarioController sc) => Placeholder.resolve(nations, sc.nationSides.nationFor);

    public List<QV_Unit>? filterUnits(List<QV_Unit>? inList) => inList?.FindAll(passes);

    bool passes(QV_Unit unit) =>
        (roles == null || roles.Contains(unit.role))
        && (categories == null || categories.Contains(unit.category))
        && (nations == null || (unit.nation is { } nation && nations.Contains(nation)))
        && (domains == null || unit.moveDomains()?.Exists(domains.Contains) == true);

    public override string ToString() =>
        $"[EngagedUnitSelection: targetStack={targetStack}, roles={roles?.Count}, categories={categories?.Count}, domains={domains?.Count}, nations={nations?.Count}]";
}
