namespace Orvane.App;

/// <summary>The gains and losses of each side if a unit is destroyed, or if a region or town changes hands.</summary>
sealed class Worth
{
    /// <summary>What one side gains or loses when a unit is destroyed, or when a region or town is taken: victory points, gold and tension
    /// at once, and `pointsAtEnd` at the end of the war.</summary>
    public readonly record struct Stake(string occasion, int points, int gold, int tension, string lastly, int pointsAtEnd);

    readonly Func<QV_NationSide, Stake> stakeOf;

    Worth(IEnumerable<QV_NationSide?> sides, Func<QV_NationSide, Stake> stakeOf)
    {
        this.sides = [.. sides.OfType<QV_NationSide>().Distinct()];
        this.stakeOf = stakeOf;
    }

    public IReadOnlyList<QV_NationSide> sides { get; }

    public Stake stake(QV_NationSide side) => stakeOf(side);

    /// <summary>Returns the side whose gains are shown first: that of the human player whose turn it is, otherwise that of another person at
    /// this device.</summary>
    public QV_NationSide first(ScenarioController sc) =>
        sc.players.current is { isComputer: false, nationSide: { } own } && sides.Contains(own)
            ? own
            : sides.LastOrDefault(side => sc.isLocalHuman(sc.players.with(side))) ?? sides[0];

    public static Worth? of(QV_Unit unit, ScenarioController sc)
    {
        // A unit that belongs to no side is not worth anything to anybody.
        if (!unit.hasResourcesValue || sc.nationSides.sideFor(unit.nation) is not { } owner)
            return null;
        var gains = unit.killerSideGains ?? [];
        return some(new([unit.hasValueForOwner ? owner : null, .. gains.Select(gain => gain.side)], side => side == owner
                    ? new("Info_IfLost", -unit.onKilledVPLoss, -unit.onKilledGoldLoss, 0, "Info_IfAlive", unit.onSurvivalVPGain)
                : gains.Find(gain => gain.side == side)?.resources is { } resources
                    ? new("Info_IfDestroyed", resources.victoryPoints, resources.income, 0, "", 0)
                : default));
    }

    public static Worth? of(QV_Region region) =>
        of(region.nationSide, region.conquestResourcesTension, region.lossResourcesTension, region.endGameResourcesTension, side =>
            (region.lossResources(side, true), region.conquestResources(side, true), region.endGameResources(side, true))
        );

    public static Worth? of(QV_Structure town, QV_NationSide? owner) =>
        of(owner, town.conquestResourcesTension, town.lossResourcesTension, town.endGameResourcesTension, side =>
            (town.lossResources(side, true), town.conquestResources(side, true), town.endGameResources(side, true))
        );

    static Worth? of(
        QV_NationSide? owner,
        List<SideResourcesTension>? conquest,
        List<SideResourcesTension>? loss,
        List<SideResourcesTension>? end,
        Func<QV_NationSide, (SideResourcesTension loss, SideResourcesTension conquest, SideResourcesTension end)> entries
    ) =>
        some(
            new([.. sidesOf(conquest).Where(side => side != owner), .. sidesOf(loss).Where(side => side == owner), .. sidesOf(end)], side =>
            {
                var (lost, taken, last) = entries(side);
                var now = side == owner ? lost : taken;
                return new(
                    side == owner ? "Info_IfLost" : "Info_IfTaken",
                    now.vpChange,
                    now.goldChange,
                    now.tiChange,
                    "Info_AtTheEnd",
                    last.vpChange
                );
            })
        );

    static IEnumerable<QV_NationSide?> sidesOf(List<SideResourcesTension>? entries) => (entries ?? []).Select(entry => entry.side);

    static Worth? some(Worth worth) => worth.sides.Count == 0 ? null : worth;
}
