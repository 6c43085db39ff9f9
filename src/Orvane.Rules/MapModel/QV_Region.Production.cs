namespace Orvane.Rules;

public partial class QV_Region
{
    public bool canProduce(QV_Unit? unit) => throw new NotImplementedException();
    public bool produces(QV_Unit? unit) => throw new NotImplementedException();
    public bool producesUnits() => throw new NotImplementedException();
    public QV_UnitStack? unitsInProduction() => throw new NotImplementedException();
    public void addProduction(QV_Unit unit) => throw new NotImplementedException();
    public bool removeProduction(QV_Unit unit) => throw new NotImplementedException();
    public void addProductibleUnits(QV_UnitStack units) => throw new NotImplementedException();
    public void removeProductibleUnits(QV_UnitStack units) => throw new NotImplementedException();
    public void enableProductionAnchor(bool state) => throw new NotImplementedException();
}
