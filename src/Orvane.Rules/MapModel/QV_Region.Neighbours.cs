namespace Orvane.Rules;

public partial class QV_Region
{
    public RegionConnection[]? connections { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>The neighbours in the order of the connections, kept ready: for inner loops, never to be written to.</summary>
    public QV_Region[] neighbours => throw new NotImplementedException();

    public int connectionsCount => throw new NotImplementedException();
    public void setConnections(List<RegionConnection>? list) => throw new NotImplementedException();
    public void clearConnections() => throw new NotImplementedException();
    public RegionConnection? connectionWith(QV_Region? region) => throw new NotImplementedException();
    public List<RegionConnection> connectionsWith(LocomotionType type) => throw new NotImplementedException();
    public List<RegionConnection> connectionsWith(NaturalType type) => throw new NotImplementedException();
    public RegionConnection? firstConnectionWith(LocomotionType type) => throw new NotImplementedException();
    public bool hasConnection(LocomotionType type) => throw new NotImplementedException();
    public bool hasConnection(NaturalType type) => throw new NotImplementedException();
    public bool containsConnection(Guid id) => throw new NotImplementedException();
    public bool hasRailRoad(QV_UnitStack? stack) => throw new NotImplementedException();

    /// <summary>A new list, free to change; inner loops read <see cref="neighbours"/>.</summary>
    public QV_RegionList connectedRegions => throw new NotImplementedException();
    public string getConnectedRegionsString() => throw new NotImplementedException();
    public bool isAdjacent(QV_Region? toRegion) => throw new NotImplementedException();
    public QV_RegionList? portConnectedRegions() => throw new NotImplementedException();
    public QV_RegionList? structureConnectedRegions() => throw new NotImplementedException();
    public QV_RegionList disembarkRegions() => throw new NotImplementedException();
    public QV_RegionList? connectedCommonRegions(QV_Region region) => throw new NotImplementedException();
    public QV_RegionList? connectedNotCommonRegions(QV_Region region) => throw new NotImplementedException();
    public bool isAdjacentToEnemy() => throw new NotImplementedException();
    public bool isAdjacentToAllied() => throw new NotImplementedException();
}
