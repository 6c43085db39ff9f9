using Orvane.App;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Checks that what the screens say in advance comes true: which units fight, how many points land and victories bring, and which
/// units starve next. Also checks that the summary explains every victory point that a side has won or lost.</summary>
sealed class Foretold(ScenarioController sc)
{
    readonly List<string> faults = [];
    readonly Dictionary<(object place, QV_NationSide side), (int lost, int taken)> worth = [];

    /// <summary>The units that will starve next, by side. A side is missing until its first supply phase, because the war may have been loaded
    /// in the middle of its turn.</summary>
    readonly Dictionary<QV_NationSide, HashSet<QV_Unit>> dying = [];

    /// <summary>The sides that have had 0 points since their last summary. Points never fall below 0, so the sum of their gains and losses
    /// may differ from the real change.</summary>
    readonly HashSet<QV_NationSide> wereAtNothing = [];
    BattlePrize? prize;

    /// <summary>How much stronger the defender is said to be in the battle that has just begun. Null when that cannot be compared.</summary>
    DefenderAdvantage? lead;

    /// <summary>Returns the faults that were found since the last call.</summary>
    public IEnumerable<string> broken()
    {
        string[] now = [.. faults];
        faults.Clear();
        return now;
    }

    void compare<T>(string what, T told, T real)
    {
        if (!Equals(told, real))
            faults.Add($"{what}: {told} was told, {real} is true");
    }

    public void see(IReadOnlyList<GameEvent> happened)
    {
        foreach (var one in happened)
            see(one);
        wereAtNothing.UnionWith(sc.nationSides.Where(side => side.victoryPoints == 0));
        if (!happened.Any(one => one is PhaseBegan or RegionTaken or StructureTaken))
            return;
        foreach (var side in sc.nationSides)
        {
            foreach (var region in sc.regions.regions)
                worth[(region, side)] = (region.lossResources(side, true).vpChange, region.conquestResources(side, true).vpChange);
            foreach (var town in sc.structures)
                worth[(town, side)] = (town.lossResources(side, true).vpChange, town.conquestResources(side, true).vpChange);
        }
    }

    void see(GameEvent happened)
    {
        switch (happened)
        {
            case RegionTaken taken:
                lookAtGains(taken.region, taken.from, taken.by, taken.gains, SideResourcesTensionType.Region);
                break;
            case StructureTaken taken:
                lookAtGains(taken.structure, taken.from, taken.by, taken.gains, SideResourcesTensionType.Structure);
                break;
            case BattleBegan { battle: var battle }:
                var (own, enemy) = FightDetails.forces(battle.region!, isSiege: false, sc);
                compare($"who attacks in {battle.region!.name}", fighters(own), fighters(battle.attacker.units));
                // Nobody sees who is in an enemy fortress or aboard an enemy ship.
                var town = battle.region.structure;
                var secret = battle.defender.units.transportedUnits().addUnit(town?.isFortification == true ? town.toStack : new());
                compare(
                    $"who defends {battle.region.name}",
                    fighters(enemy.without(secret)),
                    fighters(battle.defender.units.withoutHidden().without(secret))
                );
                prize = BattlePrize.of(battle.region, own, enemy, sc);
                // Hidden units fight too, and nobody can foresee them.
                bool seesAll = !battle.region.unitsEnemy(battle.attacker.nationSide, false).hasHiddenUnit();
                lead = seesAll ? DefenderAdvantage.of(battle.region, battle.regionConnection, own, enemy) : null;
                break;
            case CardPlayed or EffectShown or BattleLeaderChanged:
                lead = null;
                break;
            case BattleStepBegan { battle: { round: 1 or 2 } battle } when lead != null && isFiring(battle):
                compare(
                    $"what strengthens attacker and defender in round {battle.round} in {battle.region!.name}",
                    (lead.sumOfAttacker, lead.sumOfDefender - (battle.round == 1 ? 0 : lead.crossing)),
                    (helpOf(battle, BattleRole.Attacker), helpOf(battle, BattleRole.Defender))
                );
                // The tip leaves out a second army that misses the first round. This army changes the lead when it joins.
                if (battle.attacker.units.Any(unit => unit.hasModificatorEffect(ModificatorEffectType.UnitIgnoredForBattleFirstTurn)))
                    lead = null;
                break;
            case PhaseEnded { phase: ZUN_PhaseBattle } fought:
                lookAtPrize(sc.statistics.statisticBattleLast(sc.currentTurn, fought.player));
                prize = null;
                break;
            case PhaseReady { phase: ZUN_PhaseSupply hunger, player.nationSide: { } side }:
                dying[side] = [.. hunger.unsuppliedRegions().SelectMany(region => hunger.unsuppliedStack(region)!).Where(isDying)];
                break;
            case UnitKilled { cause: UnitDamageCause.LackOfSupply, unit: { isSupply: false } dead }
                when sc.nationSides.sideFor(dead.nation) is { } of && dying.TryGetValue(of, out var named):
                compare($"{dead.name} starves", named.Contains(dead), true);
                break;
            case PhaseReady { phase: ZUN_PhaseSummary summary, player: var reader }:
                if (!wereAtNothing.Remove(reader.nationSide!) && dying.ContainsKey(reader.nationSide!))
                    compare(
                        $"the points of {reader.name}",
                        explained(summary, reader.nationSide!),
                        summary.resourcesDelta[reader].victoryPoints
                    );
                break;
        }
    }

    static bool isFiring(BattleController battle) => battle.currentBattlePhase is BattlePhaseType.SyncRound or BattlePhaseType.AsyncRound;

    /// <summary>What the situation adds to each shot of the side, before it is limited. Cards are left out.</summary>
    static int helpOf(BattleController battle, BattleRole role) =>
        battle
            .getModificators(role)
            .list.Where(mod => mod is { removable: true } && mod.originObjectId == Guid.Empty)
            .Where(mod => LocalTypes.bonusEffectTypeForCombatFactor().Contains(mod.effect))
            .Sum(mod => mod.valueAsInt());

    static int explained(ZUN_PhaseSummary summary, QV_NationSide side) =>
        summary.battles.Sum(one => new BattleAccount(one, one.attacker == side ? BattleRole.Attacker : BattleRole.Defender).points)
        + summary.sieges.Sum(one => GUISummarySieges.pointsOf(one, side))
        + summary.pointChanges.Sum(one => one.points);

    bool isDying(QV_Unit unit) => !unit.isDead && unit.lifeExpectancy(sc.currentTurn, sc.current!.turnsSurvivedWithoutSupply) <= 1;

    static string fighters(QV_UnitStack units) => string.Join(", ", units.Where(unit => unit.isCombat).Select(unit => unit.name).Order());

    void lookAtGains(
        object place,
        QV_NationSide? from,
        QV_NationSide by,
        IReadOnlyList<SideResourcesTension> gains,
        SideResourcesTensionType type
    )
    {
        if (from == null || !worth.TryGetValue((place, from), out var owners) || !worth.TryGetValue((place, by), out var takers))
            return;
        compare($"points for {place}", (owners.lost, takers.taken), (of(from), of(by)));

        int of(QV_NationSide side) => gains.Where(gain => gain.side == side && gain.type == type).Sum(gain => gain.vpChange);
    }

    void lookAtPrize(StatisticBattle? battle)
    {
        if (
            prize == null
            || battle is not { winner: BattleRole.Attacker, attacker: { } side, region: { } region }
            || region.nationSide != side
        )
            return;
        var account = new BattleAccount(battle, BattleRole.Attacker);
        compare(
            $"points for land and town of {region.name}",
            (prize.land, prize.town),
            (account.region.vpChange, account.structure.vpChange)
        );
    }
}
