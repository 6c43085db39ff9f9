using Orvane.Rules;
using static Orvane.Rules.RegionState;

namespace Orvane.Soak;

// The player lands with all he has: the fleet waits off the coast nearest to his capital until it is full, sails to the
// coast nearest to the goal, and comes back.
sealed partial class PlainPerson
{
    const int fullShips = 3;

    bool sails => plan == "land" || plan == "rush" && isIsland;

    bool isIsland
    {
        get
        {
            if (home == null)
                return false;
            var onFoot = stepsTo([home], DomainType.Land);
            return !sc.players.Any(enemy =>
                enemy != player && enemy.nationSide?.mainNation?.capital is { } capital && onFoot.ContainsKey(capital)
            );
        }
    }

    static bool isShore(QV_Region land, QV_Region sea) =>
        land.domain == DomainType.Land
        && sea.domain == DomainType.Sea
        && land.connectionWith(sea) is { } crossing
        && (crossing.hasPort() || crossing.naturalType == NaturalType.Beach);

    /// <summary>The sea off the coast from which the goal is nearest.</summary>
    QV_Region? waterOffEnemy() => nearestWater(stepsTo(goals(), DomainType.Land), land => !land.isAllied(side) || !homeland.Contains(land));

    QV_Region? waterOffHome() => home == null ? null : nearestWater(stepsTo([home], DomainType.Land), homeland.Contains);

    QV_Region? nearestWater(Dictionary<QV_Region, int> steps, Func<QV_Region, bool> isWanted) =>
        (
            from shore in steps
            where isWanted(shore.Key)
            from sea in shore.Key.neighbours
            where isShore(shore.Key, sea)
            orderby shore.Value
            select sea
        ).FirstOrDefault();

    void sail()
    {
        if (waterOffEnemy() is not { } there || waterOffHome() is not { } here)
            return;
        foreach (var from in sc.regions.regions.Where(region => region.domain == DomainType.Sea && !region.isInBattle).ToList())
        {
            var fleet = from.unitsAllied(side, false).withMainMoveDomain(DomainType.Sea);
            fleet.removeAll(ship => ship.isDead || ship.hasMoved || !ship.canMove());
            if (fleet.isEmpty)
                continue;
            int aboard = fleet.transportedUnits().countFor(UnitCategoryType.Combat);
            var to = aboard >= fullShips || aboard > 0 && from != here ? there : here;
            if (to != from)
                go(fleet, from, to);
        }
    }

    void land()
    {
        var steps = stepsTo(goals(), DomainType.Land);
        foreach (var sea in sc.regions.regions.Where(region => region.domain == DomainType.Sea && !region.isInBattle).ToList())
        {
            var cargo = sea.unitsAllied(side, false).transportedUnits();
            cargo.removeAll(unit => unit.isDead || unit.hasMoved || unit.mainMoveDomain != DomainType.Land);
            if (cargo.countFor(UnitCategoryType.Combat) == 0)
                continue;
            var beach = sea
                .neighbours.Where(next => isShore(next, sea) && steps.ContainsKey(next) && !homeland.Contains(next))
                .OrderBy(next => steps[next])
                .FirstOrDefault(next => isOpen(cargo, next, stateOf(sea, next, cargo)));
            if (beach != null)
                new MovementManager(sc).move(new QV_StackPath(sea, beach, cargo));
        }
    }

    static RegionState stateOf(QV_Region from, QV_Region to, QV_UnitStack army)
    {
        var path = new QV_StackPath(from, to, army);
        path.updateSelectionStatesAndCost();
        return path.state(to) is MoveSelectedPassDisembark ? MoveSelectedPass : path.state(to);
    }

    void embark(QV_UnitStack army, QV_Region from)
    {
        if (waterOffHome() is not { } water)
            return;
        if (!isShore(from, water))
        {
            advance(army, from, stepsTo(water.neighbours.Where(quay => isShore(quay, water)), DomainType.Land));
            return;
        }
        var ships = water.unitsAllied(side, false).withTransportCapacity();
        var load = ships.transportableUnits(army);
        if (!load.isEmpty)
            new MovementManager(sc).move(new QV_StackPath(from, water, load));
    }
}
