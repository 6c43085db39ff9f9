namespace Orvane.Rules;

public class RegionAnchorNationFlag : RegionAnchor
{
    public RegionAnchorNationFlag()
        : base(RegionAnchorType.NationFlag) { }

    /// <summary>The picture of the owner's flag. The region sets it. It is written into files, but never read from them.</summary>
    public string? flag { get; set; }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (flag != null)
            record["flagImage"] = flag;
        return record;
    }
}
