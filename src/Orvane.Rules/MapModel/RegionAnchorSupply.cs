namespace Orvane.Rules;

public partial class RegionAnchorSupply : RegionAnchor
{
    public List<QV_NationSide>? allowedSides { get; set; }

    public void addAllowedSide(QV_NationSide side) => throw new NotImplementedException();
    public bool removeAllowedSide(QV_NationSide side) => throw new NotImplementedException();
    public bool isAllowed(QV_NationSide? side) => throw new NotImplementedException();
}
