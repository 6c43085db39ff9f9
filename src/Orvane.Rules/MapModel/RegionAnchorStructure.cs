namespace Orvane.Rules;

public partial class RegionAnchorStructure : RegionAnchor
{
    public QV_Structure? structure { get; set; }

    public void setStack(QV_UnitStack stack) => throw new NotImplementedException();
    public void addStack(QV_UnitStack stack) => throw new NotImplementedException();
    public void removeUnits(QV_UnitStack? stack) => throw new NotImplementedException();
    public QV_UnitStack units => throw new NotImplementedException();
    public bool contains(QV_UnitStack? stack) => throw new NotImplementedException();
    public bool contains(QV_Unit? unit) => throw new NotImplementedException();
}
