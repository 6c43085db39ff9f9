namespace Orvane.Rules;

public partial class QV_Region
{
    /// <summary>The stored nation, else the main nation of the side that holds the region.</summary>
    public QV_Nation? nation { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public void setNation(QV_Nation? nation) => throw new NotImplementedException();
    public void setNoOrigin() => throw new NotImplementedException();

    public bool isAllied(QV_NationSide? side) => throw new NotImplementedException();
    public bool isEnemy(QV_NationSide? side) => throw new NotImplementedException();
    public bool hasSameSide(QV_Nation? nation) => throw new NotImplementedException();
    public bool hasSameSide(QV_NationSide? side) => throw new NotImplementedException();
    public bool hasSameSide(QV_Region? other) => throw new NotImplementedException();
    public bool hasSameSide(QV_UnitStack? stack) => throw new NotImplementedException();

    /// <summary>Answers what the change gives and takes; the caller credits it.</summary>
    public List<SideResourcesTension> changeNationality(ScenarioController sc, QV_NationSide? newSide, int year,
        bool includeStructure, QV_Nation? structureNation = null) => throw new NotImplementedException();
    public List<SideResourcesTension> simulateChangeNationality(NationSideController sides, QV_NationSide? newSide,
        bool includeStructure) => throw new NotImplementedException();

    public bool hasConquestResources(bool toApply) => throw new NotImplementedException();
    public bool hasLossResources(bool toApply) => throw new NotImplementedException();
    public bool hasEndGameResources(bool toApply) => throw new NotImplementedException();
    public bool isStrategic => throw new NotImplementedException();
    public SideResourcesTension conquestResources(QV_NationSide? side, bool toApply) => throw new NotImplementedException();
    public SideResourcesTension lossResources(QV_NationSide? side, bool toApply) => throw new NotImplementedException();
    public SideResourcesTension endGameResources(QV_NationSide? side, bool toApply) => throw new NotImplementedException();

    public int baseIncome => throw new NotImplementedException();
    public int income => throw new NotImplementedException();
    public int victoryPoints => throw new NotImplementedException();
    public void setResources(int income, int victoryPoints) => throw new NotImplementedException();

    public RegionAnchorNationFlag? nationFlag => throw new NotImplementedException();
    public void updateNationFlag() => throw new NotImplementedException();

    public void setAuthorized(QV_Nation nation, bool authorize) => throw new NotImplementedException();
    public bool authorized(QV_Nation? nation) => throw new NotImplementedException();
    public int unauthorizedCount => throw new NotImplementedException();
}
