using Orvane.Rules;
using static Orvane.Rules.RegionState;

namespace Orvane.Soak;

// The plan "modest": the player holds his regions, and takes neighbouring ones that are empty or
// weak. He goes by the points that the map shows.
sealed partial class PlainPerson
{
    const int worthHolding = 3,
        fewestToSpare = 3,
        fewPoints = 10;

    /// <summary>Whether the region is worth something to the player, and is either at most two regions
    /// away from an enemy, or on a coast.</summary>
    bool isWorthHolding(QV_Region region) =>
        region.isAllied(side)
        && pointsLostWith(region) >= worthHolding
        && (region.neighbours.Any(next => isPrey(next) || isShore(region, next)) || region.neighbours.Any(isFront));

    /// <summary>Sends one unit to each region that is worth holding but has none.</summary>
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

        bool isUnheld(QV_Region region) => isWorthHolding(region) && region.unitsAllied(side, false).countFor(UnitCategoryType.Combat) == 0;
    }

    /// <summary>Sends single units into neighbouring regions that nobody defends.</summary>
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
        if (preyOf(army, from) is { } prey && go(prey.party, from, prey.region))
            return;
        if (isIsland && homeland.Contains(from))
            embark(army, from);
        else if (!isFront(from) && !from.hasPort)
            advance(army, from, steps);
    }

    /// <summary>The neighbouring region that is worth most and that the army can probably take, with the units that go there. Sides that
    /// are about to win come first. Null when there is no such region.</summary>
    (QV_Region region, QV_UnitStack party)? preyOf(QV_UnitStack army, QV_Region from) =>
        army.countFor(UnitCategoryType.Combat) == 0
            ? null
            : (
                from prey in @from.neighbours
                where isPrey(prey)
                let party = whoFit(army, prey)
                where isOpen(party, prey, stateOf(@from, prey, party))
                orderby isAboutToWin(prey.nationSide!) descending, pointsWonWith(prey) descending
                select ((QV_Region, QV_UnitStack)?)(prey, party)
            ).FirstOrDefault();

    /// <summary>Whether the side needs only a few more points to win. Every player can see this.</summary>
    bool isAboutToWin(QV_NationSide enemy) => enemy.winningScore - sc.players.with(enemy)!.victoryPoints <= fewPoints;

    /// <summary>Forests, hills and mountains have room for only some units. The leaders go there with the strongest ones.</summary>
    QV_UnitStack whoFit(QV_UnitStack army, QV_Region prey)
    {
        int room = prey.maxCU - prey.unitsAllied(side, false).countedForDifficultRegions().count;
        if (army.countedForDifficultRegions().count <= room)
            return army;
        QV_UnitStack party = new(army);
        foreach (
            var unit in army.withCategory(UnitCategoryType.Combat)
                .sortByMoralAndPowerIndex(DomainType.Land, BattleRole.Attacker, ascending: true)
        )
            if (party.countedForDifficultRegions().count > room)
                party.removeUnit(unit);
        return party;
    }

    /// <summary>Attacks weaker enemy fleets off the player's coasts, because they could land troops.</summary>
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
