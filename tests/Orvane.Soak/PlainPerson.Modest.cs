using Orvane.Rules;
using static Orvane.Rules.RegionState;

namespace Orvane.Soak;

// Holding what he has, and taking what is empty or weak next door. He goes by the points that the map shows him.
sealed partial class PlainPerson
{
    const int worthHolding = 3,
        fewestToSpare = 3;

    /// <summary>One regiment to every place of his that is worth something and that nobody holds.</summary>
    void postSentries()
    {
        var places = sc.regions.regions.Where(region => region.domain == DomainType.Land && !region.isInBattle).ToList();
        foreach (var post in places.Where(isUnheld).OrderByDescending(pointsLostWith).ToList())
        {
            var sentries =
                from home in places
                let men = home.unitsAllied(side, false).withMainMoveDomain(DomainType.Land).withCategory(UnitCategoryType.Combat)
                where men.count >= fewestToSpare
                from man in men
                where !man.hasMoved && man.canMove() && !man.isElite
                orderby man.powerIndex(DomainType.Land, BattleRole.Attacker)
                select (home, man: new QV_UnitStack(man));
            var (from, sentry) = sentries.FirstOrDefault(one =>
                ZUN_PathFinding.regionStatesForStackMovement(one.man).GetValueOrDefault(post) == MoveSelectedPass
            );
            if (sentry != null)
                go(sentry, from, post);
        }

        bool isUnheld(QV_Region region) =>
            region.isAllied(side)
            && region.unitsAllied(side, false).countFor(UnitCategoryType.Combat) == 0
            && pointsLostWith(region) >= worthHolding;
    }

    /// <summary>One regiment is enough for land that nobody defends.</summary>
    void takeEmptyLand(QV_UnitStack army, QV_Region from)
    {
        foreach (var prey in from.neighbours.Where(isPrey).Where(isEmpty).OrderByDescending(pointsWonWith).ToList())
        {
            var men = army.withCategory(UnitCategoryType.Combat);
            if (men.count < fewestToSpare)
                return;
            var scout = men.sortByMoralAndPowerIndex(DomainType.Land, BattleRole.Attacker, ascending: true)
                .FirstOrDefault(man =>
                    ZUN_PathFinding.regionStatesForStackMovement(new QV_UnitStack(man)).GetValueOrDefault(prey)
                        is MoveSelectedConquer
                            or MoveSelectedPass
                );
            if (scout != null && go(new QV_UnitStack(scout), from, prey))
                army.removeUnit(scout);
        }

        bool isEmpty(QV_Region region) => region.unitsEnemy(side, true).countFor(UnitCategoryType.Combat) == 0;
    }

    void takeNextDoor(QV_UnitStack army, QV_Region from, Dictionary<QV_Region, int> steps)
    {
        var states = ZUN_PathFinding.regionStatesForStackMovement(army);
        var prey = from
            .neighbours.Where(next => isPrey(next) && states.TryGetValue(next, out var state) && isOpen(army, next, state))
            .MaxBy(pointsWonWith);
        if (prey != null)
            go(army, from, prey);
        else if (!isFront(from) && !from.hasPort)
            advance(army, from, steps);
    }

    /// <summary>Whoever lies off his land could put troops ashore.</summary>
    void clearShores()
    {
        foreach (var water in sc.regions.regions.Where(region => region.domain == DomainType.Sea && !region.isInBattle).ToList())
        {
            var fleet = water.unitsAllied(side, false).withMainMoveDomain(DomainType.Sea);
            fleet.removeAll(ship => ship.isDead || ship.hasMoved || !ship.canMove());
            if (fleet.countFor(UnitCategoryType.Combat) == 0)
                continue;
            var states = ZUN_PathFinding.regionStatesForStackMovement(fleet);
            var prey = water
                .neighbours.Where(next => next.domain == DomainType.Sea && next.showsEnemyOf(side) && next.neighbours.Any(isMine))
                .Where(next => states.TryGetValue(next, out var state) && isOpen(fleet, next, state))
                .OrderByDescending(next => next.unitsEnemy(side, false).transportedUnits().count)
                .ThenByDescending(next => next.unitsEnemy(side, false).count)
                .FirstOrDefault();
            if (prey != null)
                go(fleet, water, prey);
        }

        bool isMine(QV_Region region) => region.domain == DomainType.Land && region.isAllied(side);
    }

    int pointsWonWith(QV_Region region) => pointsOfChange(region, side);

    int pointsLostWith(QV_Region region) => -pointsOfChange(region, sc.nationSides.First(one => one != side));

    int pointsOfChange(QV_Region region, QV_NationSide owner) => region.pointsOfChange(sc.nationSides, owner, side);
}
