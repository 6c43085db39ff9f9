using System.Globalization;
using System.Text.RegularExpressions;
using Orvane.App;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Adds up what players are told about every battle and siege, and compares it with the real state of the war.</summary>
sealed class FightsTold
{
    static readonly BattleRole[] bothRoles = [BattleRole.Attacker, BattleRole.Defender];

    readonly List<string> faults = [];

    /// <summary>The strength points of every unit in the battle, including those aboard ships.</summary>
    readonly Dictionary<QV_Unit, int> steps = [];
    readonly HashSet<QV_Unit> panicked = [],
        aboard = [],
        fallen = [];

    /// <summary>The panics and losses that each side still has to take.</summary>
    readonly Dictionary<BattleRole, (int panics, int losses)> open = [];
    readonly Dictionary<QV_NationSide, (int gold, int points)> purses = [];
    readonly List<SideResourcesTension> landChanges = [];
    ScenarioController sc = null!;
    BattleController? battle;
    BattleEnded? result;
    QV_Region? besieged;
    string place = "";

    public int battles { get; private set; }
    public int sieges { get; private set; }
    public int raids { get; private set; }
    public int shots { get; private set; }

    public void see(ScenarioController sc, IReadOnlyList<GameEvent> happened)
    {
        this.sc = sc;
        foreach (var one in happened)
            note(one);
        // The rules wait until the events have been seen, so the war has not changed since.
        if (battle != null)
            foreach (var (role, told) in open)
            {
                var real = (battle.playerPanicToDistributeCount(role), battle.playerStepsLostToDistributeCount(role));
                compare($"panics and steps that the {role} still has to lose", told, real);
                open[role] = real;
            }
    }

    /// <summary>Returns the faults found since the last call.</summary>
    public IEnumerable<string> untrue()
    {
        string[] now = [.. faults];
        faults.Clear();
        return now;
    }

    void compare<T>(string what, T told, T real)
    {
        if (!Equals(told, real))
            faults.Add($"{place}: {what}: {told} was told, {real} is true");
    }

    void note(GameEvent happened)
    {
        switch (happened)
        {
            case BattleBegan { battle: var fight }:
                begin(fight);
                break;
            case UnitFired shot:
                lookAtStrength(shot);
                suffer(
                    shot.target,
                    shot.result == AttackResultType.Panic ? 1 : 0,
                    shot.result == AttackResultType.Hit ? shot.unit.damagePerHit : 0
                );
                break;
            case DamageImposed more:
                suffer(more.role, more.panics, more.hits);
                break;
            case DamageCancelled less:
                suffer(less.role, -less.panics, -less.hits);
                break;
            case HitsInVain vain:
                suffer(vain.role, 0, -vain.hits);
                break;
            case PanicsInVain vain:
                suffer(vain.role, -vain.panics, 0);
                break;
            case PursuitCancelled escape:
                suffer(escape.routed, 0, escape.cost);
                break;
            case UnitPanicked panic:
                panicked.Add(panic.unit);
                suffer(panic.role, -1, panic.unit.damageIfPanic);
                break;
            case LossTaken loss:
                compare($"steps left to {loss.unit.name}", --steps[loss.unit], loss.stepsLeft);
                if (loss.by != loss.unit)
                    suffer(loss.role, 0, -1);
                break;
            case SupportLost lost:
                foreach (var unit in lost.units)
                    steps[unit] = 0;
                break;
            case LeaderTested { fate: not LeaderFate.Safe } test:
                steps[test.leader] = test.fate == LeaderFate.Killed ? 0 : steps[test.leader] - 1;
                break;
            case UnitKilled { unit: var dead }:
                fallen.Add(dead);
                if (aboard.Contains(dead))
                    steps[dead] = 0;
                break;
            case BattleEnded ended:
                end(ended);
                break;
            case SiegeDecided { siege.region: var region }:
                sieges++;
                (besieged, place) = (region, $"siege in {region?.name}");
                lookIntoPurses();
                break;
            case BombsDropped raid:
                raids++;
                place = $"bombs on {raid.region.name}";
                if (raid.battle.stepsLostCountDefender > 0)
                    compare(
                        "income that it will lose",
                        (raid.region.bombedCount, true),
                        (raid.region.bombedCountRegion + raid.region.bombedCountStructure, raid.region.bombedCount > 0)
                    );
                break;
            case StackIntercepted met:
                raids++;
                place = $"air over {met.region.name}";
                compare(
                    "aircraft shot down",
                    met.battle.deathCountAttacker + met.battle.deathCountDefender,
                    met.stack.Concat(met.enemies).Count(fallen.Contains)
                );
                fallen.Clear();
                break;
            case RegionTaken taken:
                landChanges.AddRange(taken.gains.Where(one => one.type == SideResourcesTensionType.Region));
                break;
            case StructureTaken taken:
                landChanges.AddRange(taken.gains);
                break;
            case PhaseEnded ended:
                settle(ended.player);
                break;
        }
    }

    void suffer(BattleRole role, int panics, int losses) => open[role] = (open[role].panics + panics, open[role].losses + losses);

    void begin(BattleController fight)
    {
        battles++;
        (battle, place) = (fight, $"battle in {fight.region?.name}");
        steps.Clear();
        panicked.Clear();
        aboard.Clear();
        foreach (var role in bothRoles)
        {
            open[role] = (0, 0);
            aboard.UnionWith(fight[role].units.transportedUnits());
            foreach (var unit in fight[role].units.Concat(aboard))
                steps[unit] = unit.stepsCurrent;
        }
    }

    /// <summary>Checks that the strength of a shot is the one that the screen shows. The bonuses in the side's panel must count for all its
    /// units that fight in the battle's domain.</summary>
    void lookAtStrength(UnitFired shot)
    {
        shots++;
        string shown = GUIBattle.sumOf(shot.strength);
        compare(shown, (reckoned(shown), shot.strength.total), (shot.combatFactor, shot.combatFactor));
        if (shot.domain != shot.battle.domain || shot.unit.mainMoveDomain != shot.battle.domain)
            return;
        foreach (var ofSide in shot.battle[shot.role].modifiers?.list ?? [])
            if (LocalTypes.bonusEffectTypeForCombatFactor().Contains(ofSide.effect) && ofSide.valueAsInt() != 0)
                compare($"{ofSide.description} for {shot.unit.name}", true, shot.strength.general.Any(one => isAlike(one, ofSide)));
    }

    /// <summary>Adds up the parts of the text as a reader would: "Strength: 9 (base 4 · great river +2 · more cavalry +3 · limit +4 · Line of
    /// Battle +2 · limit 9)".</summary>
    static int reckoned(string shown)
    {
        string[] parts = shown.TrimEnd(')').Split(" · ");
        if (!shown.Contains('('))
            return figureIn(shown);
        int own = figureIn(parts[0].Split('(')[1]),
            help = 0;
        foreach (string part in parts[1..])
        {
            int value = figureIn(part);
            help =
                part == GUIBattle.limit(Sums.added(value)) ? value
                : part == GUIBattle.limit($"{value}") ? value - own
                : help + value;
        }
        return own + help;
    }

    static int figureIn(string text) =>
        int.Parse(Regex.Match(text, @"[+−]?\d+", RegexOptions.RightToLeft).Value.Replace('−', '-'), CultureInfo.InvariantCulture);

    static bool isAlike(Modificator one, Modificator other) =>
        (one.effect, one.value, one.description) == (other.effect, other.value, other.description);

    void end(BattleEnded ended)
    {
        foreach (var (unit, left) in steps)
            compare($"steps left to {unit.name} at the end", left, unit.stepsCurrent);
        compare("panics", panicked.Count, ended.result.panicCountAttacker + ended.result.panicCountDefender);
        (battle, result) = (null, ended);
        lookIntoPurses();
    }

    void lookIntoPurses()
    {
        purses.Clear();
        landChanges.Clear();
        foreach (var side in sc.nationSides)
            purses[side] = (side.treasury, side.victoryPoints);
    }

    /// <summary>After a battle or siege, checks that each side has gained and lost what the reports say.</summary>
    void settle(QV_Player player)
    {
        if (result != null && sc.statistics.statisticBattleLast(sc.currentTurn, player) is { } fought)
        {
            var (attacker, defender) = (new BattleAccount(fought, BattleRole.Attacker), new BattleAccount(fought, BattleRole.Defender));
            lookAtPurses((attacker.side, attacker.gold, attacker.points), (defender.side, defender.gold, defender.points));
            if ((result.winnerPoints, result.loserPoints) is not (0, 0) and var banner)
                compare(
                    "points in the banner",
                    banner,
                    attacker.isWinner ? (attacker.points, defender.points) : (defender.points, attacker.points)
                );
        }
        if (besieged != null && sc.statistics.statisticSiege(sc.currentTurn, player, besieged) is { } siege)
        {
            var (attacker, defender) = GUISiegeDetails.sumsOf(siege);
            lookAtPurses((siege.attacker, attacker.gold, attacker.points), (siege.defender, defender.gold, defender.points));
        }
        (result, besieged) = (null, null);
        fallen.Clear();
    }

    void lookAtPurses(params (QV_NationSide? side, int gold, int points)[] told)
    {
        foreach (var (side, before) in purses)
        {
            var change = told.Any(one => one.side == side) ? told.First(one => one.side == side) : lostLand(side);
            // Points never fall below 0.
            compare(
                $"crowns and points of {side.name}",
                (before.gold + change.gold, Math.Max(before.points + change.points, 0)),
                (side.treasury, side.victoryPoints)
            );
        }
    }

    /// <summary>Returns what a side was told that it lost with its land. Two sides may fight
    /// on the land of a third, which gets no report of the battle.</summary>
    (QV_NationSide side, int gold, int points) lostLand(QV_NationSide side)
    {
        var changes = landChanges.Where(one => one.side == side).ToList();
        return (side, changes.Sum(one => one.goldChange), changes.Sum(one => one.vpChange));
    }
}
