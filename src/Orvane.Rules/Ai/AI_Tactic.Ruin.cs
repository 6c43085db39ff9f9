namespace Orvane.Rules;

// Avoids moves that could lose the whole war, for example because tension rises too high or a monarch dies.
public partial class AI_Tactic
{
    readonly HashSet<QV_Region> landToLeaveInPeace = [];

    bool isToLeaveInPeace(QV_Region region) => landToLeaveInPeace.Contains(region) || !isLastBlow && landOfAnotherDay.Contains(region);

    /// <summary>Finds the regions that the side must not attack this turn. Some sides lose the war when the tension gets too high. Such a
    /// side does not attack land whose capture raises the tension, if nobody plays the owner of the land, or if the tension would reach the
    /// limit.</summary>
    void findLandToLeaveInPeace()
    {
        landToLeaveInPeace.Clear();
        landToLeaveInPeace.UnionWith(GM.regions.regions.Where(isUnwantedNeutral));
        takeTurnsAgainstPerson();
        var scenario = GM.sc.current!;
        if (!scenario.isLostAt(int.MaxValue, side))
            return;
        foreach (var region in GM.regions.regions)
            if (alarmOver(region) is > 0 and var alarm && (!isPlayed(region) || scenario.isLostAt(scenario.tensionIndex + alarm, side)))
                landToLeaveInPeace.Add(region);
    }

    /// <summary>Whether the region belongs to a side that nobody plays, and this side has no special interest
    /// in it. Such land is not attacked.</summary>
    bool isUnwantedNeutral(QV_Region region) =>
        region is { domain: DomainType.Land, nationSide: not null }
        && !isPlayed(region)
        && mind.behaviour.mainAIProfile?.getZoneAttractionScore(region) is null or 0;

    int alarmOver(QV_Region region) =>
        region.isAllied(side)
            ? 0
            : region.conquestResources(side, toApply: true).tiChange + (region.structure?.conquestTension(side, toApply: true) ?? 0);

    /// <summary>Whether the stack includes a monarch who would be in danger in this region, because the units there could not hold it. The
    /// death of a monarch often loses the war.</summary>
    public bool risksTheKing(QV_UnitStack stack, QV_Region region)
    {
        if (!hasKing(stack))
            return false;
        var men = region.unitsAllied(side, false).withMainMoveDomain(DomainType.Land);
        men.removeAll(unit => stack.contains(unit));
        men.addUnit(stack);
        return !region.isAllied(side) && men.countFor(UnitCategoryType.Combat) < smallestWatch
            || mind.strategy.strongestNextTo(region) > defenceOf(men) * (region.isAllied(side) ? 1 : oddsOfNewcomers);
    }

    /// <summary>If the side would lose the war by losing a whole army in battle, makes one leader of this army stay behind, so that the war
    /// goes on even if the rest of the army is lost. If several leaders could stay for this purpose, the one of the lowest rank
    /// does.</summary>
    public void keepApart()
    {
        foreach (var order in AI_Operation.landOrders)
            if (
                order is { start: { domain: DomainType.Land } home, stack: { } army }
                && order.objectiveReachable() is { } aim
                && mind.strategy.getRegionBalanceOfPower(aim) > 0
                && isLostWithout(army)
                && whoStays(home, [.. army]).countFor(UnitCategoryType.Combat) >= fewestWhoStay
            )
                army.removeUnit(
                    army.Where(unit => unit.isLeader)
                        .OrderBy(unit => unit.leaderRank)
                        .FirstOrDefault(unit => allBut(unit, army) is var others && others.hasLeader(false) && !isLostWithout(others))
                );
    }

    bool isLostWithout(QV_UnitStack fallen) => GM.sc.current!.isLostWithout(fallen, side, GM.sc);

    static QV_UnitStack allBut(QV_Unit unit, QV_UnitStack army)
    {
        var others = new QV_UnitStack(army);
        others.removeUnit(unit);
        return others;
    }

    static bool hasKing(QV_UnitStack stack) => stack.Any(unit => unit.leaderRank == LeaderRankType.Monarch);
}
