namespace Orvane.Rules;

public partial class RegionAnchorNationFlag : RegionAnchor
{
    /// <summary>The picture of the owner's flag.</summary>
    public string? flag { get; set; }
}
