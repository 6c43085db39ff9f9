namespace Orvane.Rules;

public partial class QV_Region
{
    public bool accept(DomainType domain, bool isMoving) => throw new NotImplementedException();
    public bool accept(List<DomainType>? domains) => throw new NotImplementedException();
    public bool accept(QV_Unit unit) => throw new NotImplementedException();
    public RegionState accept(QV_UnitStack? stack, QV_NationSide? movingSide, bool testDomain) => throw new NotImplementedException();
    public QV_UnitStack? rejected(QV_UnitStack? stack) => throw new NotImplementedException();
    public void clearDiplomacy() => throw new NotImplementedException();

    public bool isForbidden(QV_Unit? unit) => throw new NotImplementedException();
    public bool isForbidden(QV_UnitStack? units) => throw new NotImplementedException();
    public bool isAllowed(QV_Unit? unit) => throw new NotImplementedException();
    public QV_UnitStack forbiddenUnits(QV_UnitStack? units) => throw new NotImplementedException();
    public void addForbiddenUnits(QV_UnitStack? units) => throw new NotImplementedException();
    public void removeForbiddenUnits(QV_UnitStack? units) => throw new NotImplementedException();
    public bool allowsStackToHide(QV_UnitStack? stack) => throw new NotImplementedException();

    /// <summary>This region holds the transports.</summary>
    public EmbarkCasesType canEmbark(QV_Region? fromRegion, QV_UnitStack? units, QV_NationSide? forSide) => throw new NotImplementedException();
    public EmbarkCasesType canEmbark(QV_Region? fromRegion, QV_Unit? unit, QV_NationSide? forSide) => throw new NotImplementedException();
    public QV_RegionList? adjacentEmbarkRegion(QV_UnitStack units, QV_NationSide forSide) => throw new NotImplementedException();
}
