namespace Orvane.Rules;

/// <summary>Given structures are besieged by given sides, or free.</summary>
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

    // The land around a besieged place is the besieger's. What two of those named fight over between themselves is not meant.
    bool hasStatus(QV_Structure structure, ScenarioController sc) =>
        structureStatus == SiegeStatus.MustBeFree
            ? !structure.hasSiege(false)
            : structure.hasSiege(false)
                && isNamed(sc.regions.withStructure(structure)?.nationSide)
                && !isNamed(sc.nationSides.sideFor(structure.nation));

    bool isNamed(QV_NationSide? side) => side != null && besiegers!.Contains(side);
}
