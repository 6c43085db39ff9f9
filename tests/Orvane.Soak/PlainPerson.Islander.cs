using Orvane.Rules;
using static Orvane.Rules.RegionState;

namespace Orvane.Soak;

// The plan "modest" on islands: there is no enemy in the next region, so the player takes what is empty or weak across the sea.
sealed partial class PlainPerson
{
    /// <summary>Full ships sail to the most valuable coast that their troops can take, and come back for more.</summary>
    void ferry()
    {
        if (waterOffHome() is not { } home)
            return;
        foreach (var water in sc.regions.regions.Where(region => region.domain == DomainType.Sea && !region.isInBattle).ToList())
        {
            var fleet = water.unitsAllied(side, false).withMainMoveDomain(DomainType.Sea);
            fleet.removeAll(ship => ship.isDead || ship.hasMoved || !ship.canMove());
            if (fleet.withTransportCapacity().isEmpty)
                continue;
            var cargo = fleet.transportedUnits();
            int aboard = cargo.countFor(UnitCategoryType.Combat);
            var to = aboard >= fullShips || aboard > 0 && water != home ? waterOffWeakShore(fleet, water, cargo) : home;
            if (to != null && to != water)
                go(fleet, water, to);
        }
    }

    QV_Region? waterOffWeakShore(QV_UnitStack fleet, QV_Region here, QV_UnitStack cargo)
    {
        var states = ZUN_PathFinding.regionStatesForStackMovement(fleet);
        return (
            from water in states
                .Where(one => one.Value == MoveSelectedPass || isOpen(fleet, one.Key, one.Value))
                .Select(one => one.Key)
                .Append(here)
            where water.domain == DomainType.Sea
            from shore in water.neighbours
            where isShore(shore, water) && isPrey(shore) && isWeak(shore)
            orderby pointsWonWith(shore) descending
            select water
        ).FirstOrDefault();

        bool isWeak(QV_Region shore) => cargo.powerIndex(BattleRole.Attacker) > strongEnough * defence(shore);
    }

    void landWhereWeak()
    {
        foreach (var water in sc.regions.regions.Where(region => region.domain == DomainType.Sea && !region.isInBattle).ToList())
        {
            var cargo = water.unitsAllied(side, false).transportedUnits();
            cargo.removeAll(unit => unit.isDead || unit.hasMoved || unit.mainMoveDomain != DomainType.Land);
            if (cargo.countFor(UnitCategoryType.Combat) == 0)
                continue;
            var beach = water
                .neighbours.Where(next => isShore(next, water) && (isPrey(next) || isFront(next)))
                .OrderByDescending(pointsWonWith)
                .FirstOrDefault(next => isOpen(cargo, next, stateOf(water, next, cargo)));
            if (beach != null)
                new MovementManager(sc).move(new QV_StackPath(water, beach, cargo));
        }
    }
}
