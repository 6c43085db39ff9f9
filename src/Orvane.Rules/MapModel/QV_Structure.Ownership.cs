namespace Orvane.Rules;

public partial class QV_Structure
{
    public bool hasConquestResources(bool toApply) => throw new NotImplementedException();
    public bool hasLossResources(bool toApply) => throw new NotImplementedException();
    public bool hasEndGameResources(bool toApply) => throw new NotImplementedException();
    public SideResourcesTension conquestResources(QV_NationSide? side, bool toApply) => throw new NotImplementedException();
    public SideResourcesTension lossResources(QV_NationSide? side, bool toApply) => throw new NotImplementedException();
    public SideResourcesTension endGameResources(QV_NationSide? side, bool toApply) => throw new NotImplementedException();
    public int conquestVP(QV_NationSide? side, bool toApply) => throw new NotImplementedException();
    public int conquestTreasury(QV_NationSide? side, bool toApply) => throw new NotImplementedException();
    public int conquestTension(QV_NationSide? side, bool toApply) => throw new NotImplementedException();
    public bool isStrategic => throw new NotImplementedException();

    public List<SideResourcesTension> simulateChangeNationality(QV_NationSide? previousSide, QV_NationSide? newSide) => throw new NotImplementedException();
    /// <summary>Answers what the change gives and takes; the caller credits it.</summary>
    public List<SideResourcesTension> changeNationality(ScenarioController sc, QV_Nation? nation, QV_NationSide? previousSide,
        QV_NationSide? newSide, bool killUnits) => throw new NotImplementedException();
}
