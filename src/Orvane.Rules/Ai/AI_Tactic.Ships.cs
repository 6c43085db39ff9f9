namespace Orvane.Rules;

// Armies look for a way over the sea only while a ship can come for them: they would wait on the shore instead, turn after turn.
public partial class AI_Tactic
{
    readonly List<QV_Unit> freeShips = [];
    readonly Dictionary<(QV_Unit ship, QV_Region water), bool> arrivals = [];

    void countFreeShips()
    {
        freeShips.Clear();
        arrivals.Clear();
        foreach (var region in GM.regions.regions)
        foreach (var ship in region.unitsAllied(side, true).withTransportCapacity())
            if (ship.canMove() && ship.transportedUnits is not { isEmpty: false })
                freeShips.Add(ship);
    }

    bool lacksShip(QV_StackPath path) => waterWithoutShip(path) is { } water && !freeShips.Exists(ship => arrivesToday(ship, water));

    void orderShip(QV_StackPath path)
    {
        if (waterWithoutShip(path) is { } water)
            freeShips.Remove(freeShips.Find(ship => arrivesToday(ship, water))!);
    }

    /// <summary>Where an army that stands on land would have to be fetched.</summary>
    static QV_Region? waterWithoutShip(QV_StackPath path)
    {
        if (path.stack!.mainMoveDomain != DomainType.Land || path.start?.domain != DomainType.Land)
            return null;
        for (int i = 1; i < path.count; i++)
            if (path[i]!.domain == DomainType.Sea)
                return path.state(path[i]!) == RegionState.MoveSelectedPassEmbark ? null : path[i];
        return null;
    }

    bool arrivesToday(QV_Unit ship, QV_Region water)
    {
        if (arrivals.TryGetValue((ship, water), out bool known))
            return known;
        var fleet = new QV_UnitStack(ship);
        var place = regionOf(fleet);
        return arrivals[(ship, water)] = place == water || AI_Operation.peacefulWay(place, water, fleet) != null;
    }
}
