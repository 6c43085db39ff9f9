namespace Orvane.Rules;

/// <summary>Where units are built, and those that were bought and wait for delivery.</summary>
public partial class RegionAnchorProduction : RegionAnchor
{
    public QV_UnitStack? unitsInProduction { get; set; }
    public QV_UnitStack? allowedProductionUnits { get; set; }

    public bool canProduce(QV_Unit? unit) => throw new NotImplementedException();
    public void addProductible(QV_Unit? unit) => throw new NotImplementedException();
    public void addProductible(QV_UnitStack? stack) => throw new NotImplementedException();
    public bool removeProductible(QV_Unit? unit) => throw new NotImplementedException();
    public void removeProductible(QV_UnitStack? stack) => throw new NotImplementedException();
    public bool isProduced(QV_Unit? unit) => throw new NotImplementedException();
    public void addProduction(QV_UnitStack stack) => throw new NotImplementedException();
    public void addProduction(QV_Unit unit) => throw new NotImplementedException();
    public bool removeProduction(QV_Unit? unit) => throw new NotImplementedException();
    public void reset() => throw new NotImplementedException();
    public int unitCount() => throw new NotImplementedException();
}
