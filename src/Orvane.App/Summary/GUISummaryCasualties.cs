namespace Orvane.App;

/// <summary>The page of the summary with the units that each side has lost, and with those that have lost strength. They are grouped by the
/// cause.</summary>
sealed class GUISummaryCasualties : SummaryPlayers
{
    // The groups of lost units and their titles. If there is no title, the reason is shown instead, for example the name of the card or
    // town that has caused the losses.
    static readonly (string? title, UnitDamageCause[] causes)[] groups =
    [
        ("Summary_CasualtiesCombat", [UnitDamageCause.Combat]),
        ("Summary_CasualtiesLackSupply", [UnitDamageCause.LackOfSupply]),
        (
            null,
            [
                UnitDamageCause.Overrun,
                UnitDamageCause.CannotMoveToOrigin,
                UnitDamageCause.CannotRetreat,
                UnitDamageCause.Card,
                UnitDamageCause.DisbandPenalty,
                UnitDamageCause.SiegeSurrender,
                UnitDamageCause.StructureOwnerChange,
                UnitDamageCause.VoluntaryDisband,
            ]
        ),
    ];

    readonly ZUN_PhaseSummary phase;
    readonly ScenarioController sc;

    public GUISummaryCasualties(ZUN_PhaseSummary phase, ScenarioController sc)
    {
        (this.phase, this.sc) = (phase, sc);
        build(
            sc,
            player => phase.numDeaths(player) + phase.numDamages(player),
            player =>
                [
                    figure("dead", phase.numDeaths(player), L.str("General_Elimination_Plural")),
                    figure("hit", phase.numDamages(player), L.str("Summary_UnitsHit")),
                ],
            lossesOf
        );
    }

    Node lossesOf(QV_Player player)
    {
        var all = new Column { gap = 14, stretch = Stretch.Width };
        foreach (var (title, causes) in groups)
        {
            var fates = fatesOf(player, causes);
            foreach (var same in fates.Where(fate => !isWithShip(fate)).GroupBy(fate => title == null ? fate.reason : L.str(title)))
                list(same.Key, [.. same]);
            list(L.str("Summary_CasualtiesWithShip"), fates.FindAll(isWithShip));
        }
        return all.children.Count == 0 ? SummaryLines.nothing("Summary_NoLoss") : new ScrollView(all) { stretch = Stretch.Both };

        bool isWithShip(Fate fate) => fate.isDead && phase.lostAboard.Contains(fate.unit);

        void list(string title, List<Fate> fates)
        {
            if (fates.Count > 0)
                all.children.Add([new Label(title) { font = Cuts.row }, new Grid { gap = new(8, 8), children = { fates.Select(tile) } }]);
        }
    }

    sealed record Fate(QV_Unit unit, string reason, bool isDead);

    List<Fate> fatesOf(QV_Player player, UnitDamageCause[] causes)
    {
        Dictionary<QV_Unit, Fate> found = [];
        foreach (var death in phase.deaths.GetValueOrDefault(player) ?? [])
            if (causes.Contains(death.cause) && sc.units[death.unitId] is { } unit)
                found[unit] = new(unit, reasonOf(death.cause, death.contextEntityId, true), true);
        foreach (var hit in phase.damages.GetValueOrDefault(player) ?? [])
            if (causes.Contains(hit.cause) && sc.units[hit.unitId] is { } unit)
                found[unit] = new(unit, reasonOf(hit.cause, hit.contextEntityId, false), false);
        return [.. found.Values];
    }

    static StackCounters tile(Fate fate)
    {
        var entry = new StackCounters(new(fate.unit), UnitForm.Small) { note = fate.reason, showsLoad = false };
        // Marks lost units as dead. Their present strength does not show this, because a unit gets all its strength points back when it
        // leaves the map, and its side may have bought it again since.
        entry.face.showsAsDead = fate.isDead;
        // Replaces the usual tooltip, because that one describes the present state of the unit, which may be secret.
        entry.tipContent = Tooltip.of($"{L.str(fate.unit.name)}\n{fate.reason}");
        entry.face.update();
        return entry;
    }

    string reasonOf(UnitDamageCause cause, Guid context, bool isDead)
    {
        var (key, name) = cause switch
        {
            UnitDamageCause.Card => (isDead ? "DamageCause_Card_Killed" : "DamageCause_Card_Hit", sc.cards[context]?.name),
            UnitDamageCause.Combat => (isDead ? "DamageCause_Combat_Killed" : "DamageCause_Combat_Hit", sc.regions[context]?.name),
            UnitDamageCause.Overrun => ("DamageCause_Overrun", sc.regions[context]?.name),
            UnitDamageCause.LackOfSupply => ("DamageCause_LackOfSupply", sc.regions[context]?.name),
            UnitDamageCause.SiegeSurrender => ("DamageCause_SiegeSurrender", sc.structures[context]?.name),
            UnitDamageCause.StructureOwnerChange => ("DamageCause_StructureOwnerChange", sc.structures[context]?.name),
            UnitDamageCause.VoluntaryDisband => ("DamageCause_VoluntaryDisband", null),
            UnitDamageCause.DisbandPenalty => ("DamageCause_MaintenanceDisband", null),
            UnitDamageCause.CannotMoveToOrigin => ("DamageCause_CannotMoveToOrigin", sc.regions[context]?.name),
            UnitDamageCause.CannotRetreat => ("DamageCause_CannotRetreat", sc.regions[context]?.name),
            _ => ("", null),
        };
        return key == "" ? ""
            : string.IsNullOrEmpty(name) ? L.str(key)
            : L.str(key, L.str(name));
    }
}
