namespace Orvane.Rules;

/// <summary>A source of supply, with the sides that can use it.</summary>
public class RegionAnchorSupply : RegionAnchor
{
    public RegionAnchorSupply()
        : base(RegionAnchorType.SupplySource) { }

    public List<QV_NationSide>? allowedSides { get; set; }

    public void addAllowedSide(QV_NationSide side)
    {
        if (!isAllowed(side))
            (allowedSides ??= []).Add(side);
    }

    public bool isAllowed(QV_NationSide? side) => side != null && (allowedSides?.Contains(side) ?? false);

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (allowedSides is { Count: > 0 })
            record["suppliedSides"] = allowedSides.ConvertAll(side => (object?)side.id.ToString());
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null || !base.fromDictionary(dictionary))
            return false;
        if (!ParserUtil.find(dictionary, "suppliedSides", out object? sides))
            return false;
        foreach (object? side in sides as List<object?> ?? [])
            if (ParserUtil.toGuid(side as string, Guid.Empty) is var id && id != Guid.Empty)
                addAllowedSide(new QV_NationSide(id));
        return true;
    }

    public override void updateIdModels(ScenarioController sc) => Placeholder.resolve(allowedSides, id => sc.nationSides[id]);
}
