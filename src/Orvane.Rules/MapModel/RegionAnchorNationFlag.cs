namespace Orvane.Rules;

public class RegionAnchorNationFlag : RegionAnchor
{
    public RegionAnchorNationFlag()
        : base(RegionAnchorType.NationFlag) { }

    /// <summary>The picture of the owner's flag. The region sets it; what a file says is only for readers of files.</summary>
    public string? flag { get; set; }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (flag != null)
            record["flagImage"] = flag;
        return record;
    }
}
