namespace Orvane.App;

/// <summary>Whom each side has lost or seen hurt, by what has done it.</summary>
sealed class GUISummaryCasualties : SummaryPlayers
{
    static readonly (string title, UnitDamageCause[] causes)[] groups =
    [
        ("Summary_CasualtiesCombat", [UnitDamageCause.Combat]),
        ("Summary_CasualtiesMovement", [UnitDamageCause.Overrun, UnitDamageCause.CannotMoveToOrigin, UnitDamageCause.CannotRetreat]),
        ("Summary_CasualtiesLackSupply", [UnitDamageCause.LackOfSupply]),
        (
            "Summary_CasualtiesVarious",
            [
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
                    figure("steps", phase.numDamages(player), L.str("Summary_UnitsHit")),
                ],
            lossesOf
        );
    }

    Node lossesOf(QV_Player player)
    {
        var all = new Column { gap = 14, stretch = Stretch.Width };
        foreach (var (title, causes) in groups)
        {
            var units = unitsWithReasons(player, causes);
            if (units.Count == 0)
                continue;
            all.children.Add([
                new Label(L.str(title)) { font = Cuts.row },
                new Grid { gap = new(8, 8), children = { units.Select(one => tile(one.Key, one.Value)) } },
            ]);
        }
        return all.children.Count == 0 ? SummaryLines.nothing("Summary_NoLoss") : new ScrollView(all) { stretch = Stretch.Both };
    }

    sealed record Fate(string reason, bool isDead);

    Dictionary<QV_Unit, Fate> unitsWithReasons(QV_Player player, UnitDamageCause[] causes)
    {
        Dictionary<QV_Unit, Fate> found = [];
        foreach (var death in phase.deaths.GetValueOrDefault(player) ?? [])
            if (causes.Contains(death.cause) && sc.units[death.unitId] is { } unit)
                found[unit] = new(
                    death.cause == UnitDamageCause.Combat && phase.lostAboard.Contains(unit)
                        ? L.str("DamageCause_WithShip", L.nameOf(sc.regions[death.contextEntityId]))
                        : reasonOf(death.cause, death.contextEntityId, true),
                    true
                );
        foreach (var hit in phase.damages.GetValueOrDefault(player) ?? [])
            if (causes.Contains(hit.cause) && sc.units[hit.unitId] is { } unit)
                found[unit] = new(reasonOf(hit.cause, hit.contextEntityId, false), false);
        return found;
    }

    static StackCounters tile(QV_Unit unit, Fate fate)
    {
        var entry = new StackCounters(new(unit), UnitForm.Small) { note = fate.reason, showsLoad = false };
        // Who fell may have come back since, with new men under the old name.
        entry.face.showsOutOfMapAsDead = fate.isDead;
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
