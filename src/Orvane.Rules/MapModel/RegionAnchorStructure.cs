namespace Orvane.Rules;

public partial class RegionAnchorStructure : RegionAnchor
{
    public RegionAnchorStructure() : base(RegionAnchorType.Structure) { }
    public RegionAnchorStructure(RegionAnchor other) : base(other) => structure = (other as RegionAnchorStructure)?.structure;
    public override RegionAnchor copy() => new RegionAnchorStructure(this);

    public QV_Structure? structure { get; set; }

    public void setStack(QV_UnitStack stack) => structure?.setStack(stack);
    public void addStack(QV_UnitStack stack) => structure?.addStack(stack);
    public void removeUnits(QV_UnitStack? stack) => structure?.removeStack(stack);
    public QV_UnitStack units => structure?.toStack ?? new QV_UnitStack();
    public bool contains(QV_UnitStack? stack) => structure?.stacks.contains(stack, false) ?? false;
    public bool contains(QV_Unit? unit) => structure?.contains(unit) ?? false;

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (structure is not null) record["structureId"] = structure.id.ToString();
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary is null || !base.fromDictionary(dictionary)) return false;
        if (enabled) structure = new QV_Structure(ParserUtil.getGuidFromDict(dictionary, "structureId", Guid.Empty));
        return true;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        if (structure is not null) structure = sc.structures[structure.id];
    }
}
