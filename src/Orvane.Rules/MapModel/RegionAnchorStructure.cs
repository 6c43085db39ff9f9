namespace Orvane.Rules;

public class RegionAnchorStructure : RegionAnchor
{
    public RegionAnchorStructure()
        : base(RegionAnchorType.Structure) { }

    public QV_Structure? structure { get; set; }

    public bool contains(QV_UnitStack? stack) => structure?.stacks.contains(stack, false) ?? false;

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (structure != null)
            record["structureId"] = structure.id.ToString();
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null || !base.fromDictionary(dictionary))
            return false;
        if (enabled)
            structure = new QV_Structure(ParserUtil.getGuidFromDict(dictionary, "structureId", Guid.Empty));
        return true;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        structure = sc.structures.registered(structure);
    }
}
