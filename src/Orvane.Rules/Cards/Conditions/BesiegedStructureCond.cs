namespace Orvane.Rules;

/// <summary>Tests how many of the listed structures are besieged by the listed sides, or are not besieged at all.</summary>
public sealed class BesiegedStructureCond : CardCondition
{
    public SiegeStatus structureStatus { get; private set; }
    public List<QV_Structure> structures { get; private set; } = [];
    public OptionsCount number { get; private set; }
    public List<QV_NationSide>? besiegers { get; private set; }

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        if (parameters == null)
            return false;
        structureStatus = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(parameters, "status", ""), SiegeStatus.MustBeBesieged);
        structures = ParserUtil.createModelListFromDict<QV_Structure>(parameters, "structIds") ?? [];
        number = OptionsCount.from(parameters, "operator", "minNumber", "maxNumber");
        if (structureStatus == SiegeStatus.MustBeBesieged)
            besiegers = ParserUtil.createModelListFromDict<QV_NationSide>(parameters, "besiegerIds") ?? [];
        return true;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        Placeholder.resolve(structures, id => sc.structures[id]);
        Placeholder.resolve(besiegers, id => sc.nationSides[id]);
    }

    public override bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc) =>
        number.accepts(structures.Count(structure => hasStatus(structure, sc)), structures.Count);

    // The owner of the region counts as the besieger. A siege between two of the listed sides does not count.
    bool hasStatus(QV_Structure structure, ScenarioController sc) =>
        structureStatus == SiegeStatus.MustBeFree
            ? !structure.hasSiege(false)
            : structure.hasSiege(false)
                && isNamed(sc.regions.withStructure(structure)?.nationSide)
                && !isNamed(sc.nationSides.sideFor(structure.nation));

    bool isNamed(QV_NationSide? side) => side != null && besiegers!.Contains(side);
}
