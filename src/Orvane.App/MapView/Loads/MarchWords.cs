using static Orvane.Rules.RegionState;

namespace Orvane.App;

/// <summary>Writes the text beside the pointer while the player draws a march. It is about the region under the pointer: its terrain, its
/// owner, the cost of the march, and what helps the defender.</summary>
static partial class MarchWords
{
    // The largest number of lines in the text. Players would not read more. The most important lines come first, because the last ones are
    // left out.
    const int mostLines = 8;

    /// <param name="end">A text that says what happens to the units at the end. Empty if that is clear from the state of the
    /// region.</param>
    /// <param name="isInside">Whether the units end in a town, where they always have supply.</param>
    /// <param name="advice">A warning about the stack that the units would join.</param>
    public static string of(MovementManager plan, RegionView under, string end, bool isInside, string advice = "")
    {
        IEnumerable<string> lines = StateIcons.isRefusal(plan.state)
            ? refusal(plan, under.region)
            :
            [
                .. promise(plan, under, end),
                .. dangers(plan, under, isInside),
                .. hints(plan, under, end),
                advice,
                upkeep(plan, under.region),
            ];
        return string.Join('\n', lines.SelectMany(line => line.Split('\n')).Where(line => line != "").Take(mostLines));
    }

    /// <summary>Returns lines that say what the march costs and what the units will do at its goal.</summary>
    static IEnumerable<string> promise(MovementManager plan, RegionView under, string end)
    {
        bool sets = plan.path is { moveOutsideCurrentRegion: true };
        string prize = "";
        if (sets)
            yield return $"{groundOf(under)} {priceOf(plan)}".TrimEnd();
        // A battle is possible even if the units do not leave their region, for example if a garrison attacks its besiegers.
        if (plan.state == MoveSelectedBattle)
        {
            var (own, enemies) = (attackersIn(under.region, plan.movingStack), seenIn(under, plan.movingStack));
            if (plan.moveDomain != DomainType.Air)
            {
                // Units that attack from their fortress do not cross the river that they may have crossed on their way to it.
                var from = sets
                    ? plan.path![plan.path.count - 2]
                    : own.without(plan.movingStack).withoutMainMoveDomain(DomainType.Air).lastMovementPathPreLastItem();
                yield return BattleWords.advantage(under.region, under.region.connectionWith(from), own, enemies, GM.sc);
                yield return BattleWords.wounded(own, under.region);
            }
            yield return BattleWords.fortressGuns(enemies, GM.sc);
            yield return prize = BattleWords.prize(BattlePrize.of(under.region, own, enemies, GM.sc));
        }
        if (sets && (besieges(plan, under) || plan.state is MoveSelectedConquer or MoveSelectedCrush or MoveSelectedCrushNoCombatUnit))
            yield return BattleWords.taken(BattlePrize.of(under.region, plan.movingStack, new(), GM.sc));
        if (plan is { moveDomain: DomainType.Air, state: MoveSelectedPass or MoveSelectedBattle })
            yield return harmless(plan.movingStack, seenIn(under, plan.movingStack));
        yield return end;
        // The line about the state of the region is left out if the lines above already say the same. For example, victory points for a
        // victory are named only if there will be a battle.
        bool tellsAll =
            prize != ""
            || end != "" && (plan.state == MoveSelectedPass && (!sets || plan.path is { disembark: false }) || isWayIn(plan.state));
        if (!tellsAll && !endsForWantOfMoves(plan))
            yield return plan.stateMessage(under.region);
        if (plan.state == MoveSelectedAntiAircraft && plan.mayMeetFighters(under.region))
            yield return L.str("Movement_Possible_Interception");
        if (plan.state is MoveSelectedIntercept or MoveSelectedAntiAircraft && fightsBelow(plan, under.region))
            yield return L.str("Movement_Engage_Battle");
    }

    /// <summary>Returns lines that warn the player about what the march may cost: units, regions or victory points.</summary>
    static IEnumerable<string> dangers(MovementManager plan, RegionView under, bool isInside)
    {
        yield return noRetreat(plan, under.region);
        yield return garrison(plan, under);
        if (!isInside)
        {
            yield return blockedRetreat(plan, under.region);
            yield return hunger(plan, under.region);
        }
        yield return undefended(plan);
        yield return leftUnled(plan);
        yield return dangerOnWay(plan, "March_FightersOnWay", place => mayMeetFighters(plan, place));
        yield return dangerOnWay(plan, "March_GunsOnWay", place => plan.path!.state(place) == MoveSelectedAntiAircraft);
        if (under.isUnderFOW)
            yield return L.str("March_IntoFog");
        else if (
            // Hidden units do not search for enemies, and troops that board a ship do not fight at sea.
            plan is { state: not MoveSelectedBattle, path: { moveOutsideCurrentRegion: true, embark: false } }
            && !plan.movingStack.isHidden()
            && under.region.hasHiddenEnemyUnit(GM.nationSides.sideFor(plan.movingStack))
        )
            yield return L.str("March_HiddenEnemy");
        yield return monarch(plan);
        yield return isInside ? leaderInside(plan, under.region) : unled(plan, under.region);
    }

    /// <summary>Returns lines that say what the march cannot achieve, and what the player could do about it.</summary>
    static IEnumerable<string> hints(MovementManager plan, RegionView under, string end)
    {
        if (plan.path is { moveOutsideCurrentRegion: true })
            yield return CoastWords.landingsFrom(under.region, plan.movingStack);
        yield return bombs(plan, under.region);
        yield return fortress(plan, under.region);
        if (plan.state == MoveSelectedSiege && under.region.structure is { } besieged)
            yield return TownPage.strengthOf(besieged, under.region);
        if (plan.moveDomain == DomainType.Air && !under.isUnderFOW && fightsBelow(plan, under.region))
            yield return L.str("Battle_AircraftAlone");
        if (plan.unitsWillBeLeftBehind)
            yield return L.str("Movement_Stack_SomeUnitsImmobile");
        yield return onlyArmy(plan, under.region);
        if (plan is { state: MoveSelectedBattle, moveDomain: not DomainType.Air, path.moveOutsideCurrentRegion: true })
            yield return L.str("March_NoTurningBack");
        if (GM.sc.phases.current is ZUN_PhaseAerialMovement && end == "" && baseIn(plan, under.region) is { } town)
            yield return L.str("March_FliesHome", L.str(town.shortName));
        if (besieges(plan, under))
            yield return L.str("Movement_Conquer_Region");
    }

    /// <summary>Warns that the units would be lost after a defeat, because no region near the battle could take them in. Says the same of
    /// troops that land on a coast without meeting an enemy, because they may be attacked there later.</summary>
    static string noRetreat(MovementManager plan, QV_Region goal)
    {
        if (
            plan is not { moveDomain: DomainType.Land, path: { moveOutsideCurrentRegion: true, count: > 1 } path }
            || path[path.count - 2] is not { } last
        )
            return "";
        var ways = new WaysOut(GM.sc, goal);
        if (plan.state == MoveSelectedBattle)
            return ways.wouldExist(last, plan.movingStack) ? "" : L.str("March_NoRetreat");
        return
            path.disembark
            && !goal.hasSameSide(plan.movingStack)
            && ways.anywhere(plan.movingStack) == null
            && ways.ownFortress(plan.movingStack) == null
            ? L.str("March_Cornered")
            : "";
    }

    /// <summary>Warns that the units will have no leader at their goal although an enemy army with a leader is next to it.</summary>
    static string unled(MovementManager plan, QV_Region goal)
    {
        var side = GM.nationSides.sideFor(plan.movingStack);
        return
            plan is { moveDomain: DomainType.Land, state: not MoveSelectedBattle, path.moveOutsideCurrentRegion: true }
            && goal.domain == DomainType.Land
            && DefenderAdvantage.leaderOf(attackersIn(goal, plan.movingStack).addUnit(goal.whoComesOutFor(side)), goal) == null
            && isNearLedEnemies(goal, side)
            ? L.str("March_NobodyLeads")
            : "";
    }

    /// <summary>Warns that the units that stay behind lose their only leader although an enemy army with a leader is next to them. Says
    /// nothing about attacks, because their texts are already long.</summary>
    static string leftUnled(MovementManager plan)
    {
        if (
            plan is not { moveDomain: DomainType.Land, state: not MoveSelectedBattle, path: { moveOutsideCurrentRegion: true } path }
            || path.firstItem is not { domain: DomainType.Land } start
        )
            return "";
        var side = GM.nationSides.sideFor(plan.movingStack);
        QV_UnitStack before = new(start.unitsAllied(side, false).Union(start.whoComesOutFor(side))),
            after = before.without(plan.movingStack);
        return
            hasTroops(after, plan.movingStack)
            && DefenderAdvantage.leaderOf(before, start) != null
            && DefenderAdvantage.leaderOf(after, start) == null
            && isNearLedEnemies(start, side)
            ? L.str("March_LeaderGone", L.str(start.name))
            : "";
    }

    static bool isNearLedEnemies(QV_Region place, QV_NationSide? side)
    {
        return place.neighbours.Any(near => !near.isUnderFow && near.anchorUnitsEnemy(side).Exists(slot => isLedArmy(slot.toStack)));

        // Neutral armies never attack.
        static bool isLedArmy(QV_UnitStack enemies) =>
            enemies.mainMoveDomain == DomainType.Land
            && GM.nationSides.sideFor(enemies) is { neutral: false } owner
            && StackFace.showsLeader(enemies, owner, GM.sc);
    }

    /// <summary>Warns that the army outside the fortress will have no leader, because the only one goes inside. Otherwise empty.</summary>
    public static string leaderInside(MovementManager plan, QV_Region goal)
    {
        var outside = goal.unitsAllied(GM.nationSides.sideFor(plan.movingStack), false).without(plan.movingStack);
        return
            plan.moveDomain == DomainType.Land
            && goal.structure is { isFortification: true }
            && hasTroops(outside, plan.movingStack)
            && DefenderAdvantage.leaderOf(outside, goal) == null
            && DefenderAdvantage.leaderOf(plan.movingStack, goal) != null
            ? L.str("March_LeaderInside")
            : "";
    }

    /// <summary>Says how likely the bombs of this flight are to hit, or that there is nothing to hit. Empty for other marches.</summary>
    static string bombs(MovementManager plan, QV_Region goal) =>
        plan.movingStack.bombing() is not { isEmpty: false } bombers || goal.hasSameSide(bombers) ? ""
        : ZUN_PhaseAerialBombing.isWorthBombing(goal, GM.nationSides.sideFor(bombers)) ? OrderWords.bombing(bombers)
        : L.str("March_NothingToBomb");

    /// <summary>Warns that units may come out of an enemy town and help to defend the region. Does not name them, because the units in a
    /// town are secret.</summary>
    static string garrison(MovementManager plan, RegionView under)
    {
        if (
            plan is not { moveDomain: DomainType.Land, state: MoveSelectedBattle, path.moveOutsideCurrentRegion: true }
            || under is not { isUnderFOW: false, region: { structure: { } town } goal }
            || GM.nationSides.sideFor(plan.movingStack) is not { } side
            || side.contains(town.nation)
        )
            return "";
        return town.isFortification ? BattleWords.aircraftInside(goal, side)
            : goal.isInBattle ? ""
            : L.str("March_Garrison", L.str(town.shortName));
    }

    static bool besieges(MovementManager plan, RegionView under) =>
        plan.state == MoveSelectedSiege && !under.region.hasSameSide(plan.movingStack);

    /// <summary>Whether the march ends in this region because the units have no move points left. The line with the cost already shows
    /// that.</summary>
    static bool endsForWantOfMoves(MovementManager plan) =>
        plan is { state: MoveSelectedPass, path: { disembark: false } path }
        && !plan.movingStack.infiniteMovement()
        && path.moveCount >= path.maxMove;

    /// <summary>Returns all units that would attack in the region: the ones that march there, and units of their side that are already in
    /// it, for example aircraft.</summary>
    static QV_UnitStack attackersIn(QV_Region goal, QV_UnitStack own) =>
        new QV_UnitStack(own).addUnit(goal.unitsAllied(GM.nationSides.sideFor(own), false).withoutBombing());

    static QV_UnitStack seenIn(RegionView under, QV_UnitStack own) =>
        under.isUnderFOW ? new() : under.region.unitsEnemy(GM.nationSides.sideFor(own), false).withoutHidden();

    /// <summary>Returns a text with the names of aircraft that cannot attack any of these enemies. For example, fighters cannot harm ships.
    /// Empty if there are none.</summary>
    static string harmless(QV_UnitStack own, QV_UnitStack enemies)
    {
        var idle = own.toUnit().FindAll(unit => !enemies.Any(enemy => unit.hasCombatDomain(enemy.mainMoveDomain, canFight: true)));
        return enemies.isEmpty || idle.Count == 0 ? ""
            : idle.Count == own.count ? L.str("March_CannotFire")
            : L.str("March_SomeCannotFire", string.Join(", ", idle.Select(unit => L.str(unit.shortName))));
    }

    /// <summary>Returns the town in the region that these aircraft could use as their new base. Null if there is none. They stay only if
    /// they are dropped on the town itself. Elsewhere in the region they are on a mission and fly back later.</summary>
    static QV_Structure? baseIn(MovementManager plan, QV_Region goal) =>
        GM.nationSides.sideFor(plan.movingStack) is { } side && goal.structure is { } town && town.accepts(plan.movingStack, side)
            ? town
            : null;

    /// <summary>Returns a text with the regions on the path where enemies will attack the aircraft, so that these may not reach their goal.
    /// Empty if there are none.</summary>
    /// <param name="isDanger">Returns whether enemies attack in a region of the path. The argument is its index in the path.</param>
    static string dangerOnWay(MovementManager plan, string words, Func<int, bool> isDanger)
    {
        List<string> places = [];
        for (int i = 1; i < plan.path?.count - 1; i++)
            if (isDanger(i))
                places.Add(L.str(plan.path![i]!.name));
        return places.Count == 0 ? "" : L.str(words, string.Join(", ", places));
    }

    static bool mayMeetFighters(MovementManager plan, int place) =>
        plan.path!.state(place) is var state
        && (state == MoveSelectedIntercept || state == MoveSelectedAntiAircraft && plan.mayMeetFighters(plan.path[place]!));

    /// <summary>Whether the aircraft will attack units on land or at sea in this region.</summary>
    static bool fightsBelow(MovementManager plan, QV_Region goal) =>
        MovementManager.checkAirAttackOnLandOrSea(goal, GM.nationSides.sideFor(plan.movingStack), plan.movingStack);

    static bool isWayIn(RegionState state) => state is MoveSelectedPassToPort or MoveSelectedPassFromPort or MoveSelectedPassEmbark;

    static IEnumerable<string> refusal(MovementManager plan, QV_Region goal)
    {
        if (plan.state == MoveSelectedNoMoveLeft)
        {
            string? better = cheaperWay(plan);
            yield return better ?? plan.stateMessage(goal);
            // The reasons below help the player only if the units would have reached the goal with a few more move points.
            if (better != null || plan.path is not { } way || !way.isValid(way.count - 2))
                yield break;
            if (way.hindrances().ToList() is { Count: > 0 } why)
                yield return L.str(
                    "March_Surcharge",
                    string.Join(", ", why.Select(one => $"{Sums.inText(one.name)} {Sums.added(one.cost)}"))
                );
            yield return heldBack(plan);
            yield break;
        }
        yield return CoastWords.of(plan, goal) ?? plan.stateMessage(goal);
        if (plan.state == MoveSelectedInvalidConnection)
            yield return CoastWords.landingsOn(goal, plan.movingStack);
    }

    /// <summary>Names the slow units without which the others would reach the goal. Empty if fewer than half of the units, or only leaders,
    /// would reach it.</summary>
    static string heldBack(MovementManager plan)
    {
        var units = plan.movingStack;
        var fast = units
            .Select(slow => slow.moveRange(true))
            .Distinct()
            .Order()
            .Select(range => new QV_UnitStack(units.Where(unit => unit.moveRange(true) > range)))
            .FirstOrDefault(others => 2 * others.count >= units.count && others.Any(unit => unit.isCombat) && plan.wouldArrive(others));
        return fast == null ? "" : L.str("March_HeldBack", string.Join(", ", units.Except(fast).Select(unit => L.str(unit.shortName))));
    }

    /// <summary>If the path that the player has drawn costs too much, returns a text that suggests a cheaper one. Null if there is
    /// none.</summary>
    static string? cheaperWay(MovementManager plan)
    {
        if (plan.cheapestWay() is not { } way)
            return null;
        string over = string.Join(", ", way.items().toList.GetRange(1, way.count - 2).Select(region => L.str(region.name))),
            cost = L.number(way.moveCount);
        return over == "" ? L.str("March_StraightWay", cost) : L.str(way.usesRailroad ? "March_WayByRail" : "March_CheaperWay", over, cost);
    }

    /// <summary>Returns a warning that the enemy fortress in the region will resist, although the region itself is taken. Otherwise
    /// empty.</summary>
    static string fortress(MovementManager plan, QV_Region goal)
    {
        if (
            plan.moveDomain != DomainType.Land
            || plan.state is MoveSelectedBattle or MoveSelectedSiege
            || goal.structure is not { } town
            || ZUN_PhaseSiege.lackingForSiege(goal, plan.movingStack, GM.sc) is not { Count: > 0 } lacking
        )
            return "";
        return L.str("March_HoldsOut", L.str(town.shortName), string.Join(", ", lacking.Select(key => L.str(key))));
    }

    static string groundOf(RegionView view)
    {
        string ground = L.str(view.region.terrain?.name);
        return view.owner == null ? $"{ground}." : L.str("March_Ground", ground, L.str(view.owner.name));
    }

    static string priceOf(MovementManager plan)
    {
        if (plan.path is not { } path || plan.movingStack.infiniteMovement())
            return "";
        // The cost of a landing is not shown as a number, because a landing always takes all remaining move points. It is possible even
        // without any.
        if (path.disembark)
            return L.str("March_Landing");
        // Going on board takes all remaining move points too.
        if (path.embark)
            return L.str("March_Aboard");
        var (cost, most) = (L.number(path.moveCount), L.number(path.maxMove));
        return path.surcharge(path.count - 1) is { Length: > 0 } why
            ? L.str("March_PriceOf", cost, most, why)
            : L.str("March_Price", cost, most);
    }
}
