namespace Orvane.Rules;

/// <summary>Collects what a fight brings and costs each side, and pays it as one sum. Gold and points never fall below 0. So if a loss were
/// paid before a gain, the side might lose less than it should.</summary>
sealed class Spoils(ScenarioController sc)
{
    readonly Dictionary<QV_NationSide, (int gold, int points)> sums = [];
    int tension;

    public void add(QV_NationSide? side, int gold, int points)
    {
        if (side == null)
            return;
        var (oldGold, oldPoints) = sums.GetValueOrDefault(side);
        sums[side] = (oldGold + gold, oldPoints + points);
    }

    public void add(UnitEliminationGains gains) => add(gains.side, gains.resources.income, gains.resources.victoryPoints);

    /// <summary>Adds what the sides gain and lose. Returns one sum for each side and each reason, such as a region or a structure, because
    /// the record of a battle has no room for more.</summary>
    public List<SideResourcesTension> add(List<SideResourcesTension> changes)
    {
        foreach (var change in changes)
            add(change.side, change.goldChange, change.vpChange);
        tension += SideResourcesTension.sumTIChanges(changes);
        return
        [
            .. changes
                .Where(change => change.side != null)
                .GroupBy(change => new { change.type, change.side })
                .Select(alike => new SideResourcesTension(
                    alike.Key.type,
                    alike.Key.side,
                    alike.Sum(change => change.goldChange),
                    alike.Sum(change => change.vpChange),
                    alike.Sum(change => change.tiChange),
                    applyOnce: true,
                    applied: true
                )),
        ];
    }

    public void pay()
    {
        foreach (var (side, (gold, points)) in sums)
        {
            side.treasury += gold;
            side.victoryPoints += points;
            if ((gold != 0 || points != 0) && sc.players.with(side) is { } player)
                sc.table.tell(new ResourcesChanged(player));
        }
        if (tension != 0 && sc.current is { } scenario)
            scenario.tensionIndex += tension;
        sums.Clear();
        tension = 0;
    }
}
