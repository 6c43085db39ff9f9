using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Rules that must hold in every war after every phase, whoever plays it.</summary>
sealed class RulesOfWar(ScenarioController sc)
{
    readonly Dictionary<QV_Player, (int gold, int points)> purses = [];
    bool isPaidFor;

    public void see(IReadOnlyList<GameEvent> happened) =>
        isPaidFor |= happened.Any(one =>
            one is ResourcesChanged or RegionTaken or StructureTaken or BattleEnded or SiegeDecided or EffectShown or UnitKilled
        );

    public IEnumerable<string> broken(PhaseEnded ended)
    {
        string[] faults =
        [
            .. strayModifiers(),
            .. unexplainedGains(),
            .. ended.phase is ZUN_PhaseEndTurn ? unfoughtBattles(ended.player) : [],
            .. wrongSieges(),
            .. lastingPanics(),
        ];
        isPaidFor = false;
        return faults;
    }

    /// <summary>Finds modifiers that have outlasted the effect of the card that added them. A message may stay until it was read, and a
    /// unit that came late to a battle stays late until the battle is fought.</summary>
    public IEnumerable<string> strayModifiers() =>
        from carrier in sc.modifierCarriers
        from mark in carrier.getModificators()
        where mark.originObjectId != Guid.Empty && mark.effect != ModificatorEffectType.PhaseDisplayMessage
        let effect = sc.cards.cardEffectWithId(mark.originObjectId)
        where effect is { active: false } && !isStillToFight(carrier)
        select $"{carrier} still bears {mark.effect} of {effect.card?.name}, which is over";

    bool isStillToFight(IModificator carrier) =>
        carrier is QV_Unit unit
        && unit.hasModificatorEffect(ModificatorEffectType.UnitIgnoredForBattleFirstTurn)
        && sc.regions.regionWith(unit, true, true) is { isInBattle: true };

    IEnumerable<string> unexplainedGains()
    {
        foreach (var player in sc.players)
        {
            var now = (player.treasury, player.victoryPoints);
            if (!isPaidFor && purses.TryGetValue(player, out var before) && before != now)
                yield return $"{player.name} went from {before} to {now}, and nothing has happened";
            purses[player] = now;
        }
    }

    /// <summary>Finds regions where enemy armies have met and no battle has begun, and battles of this player that were not fought by the
    /// end of his turn. Battles between other sides are fought in their own turns. Aircraft are left out, because they may stay over an
    /// army until they are called back. So are hidden units, because they may have been found only after the ships had sailed.</summary>
    IEnumerable<string> unfoughtBattles(QV_Player player)
    {
        foreach (var region in sc.regions.regions)
        {
            List<QV_UnitStack> armies =
            [
                .. region
                    .unitsAnchors()
                    .Select(slot => slot.toStack)
                    .Where(army => army.mainMoveDomain == region.domain && !army.hasCamouflage()),
            ];
            if (sc.areInBattle(armies) && (!region.isInBattle || armies.Exists(player.owns) && !armies.TrueForAll(player.owns)))
                yield return $"{region.name} has seen no battle between {string.Join(" and ", armies.Select(army => army.nation?.name))}";
        }
    }

    /// <summary>Finds regions that are wrongly marked as besieged or blockaded. A fort is besieged as long as enough enemies are outside,
    /// and a port is blockaded as long as an enemy fleet is off it.</summary>
    IEnumerable<string> wrongSieges() =>
        from region in sc.regions.regions
        where region.structure != null && !region.isInBattle
        let marked = (ZUN_PhaseSiege.hasSiege(region, false), ZUN_PhaseSiege.hasBlockade(region))
        let real = (ZUN_PhaseSiege.isInSiege(region, sc), ZUN_PhaseSiege.verifyBlockade(region))
        where marked != real
        select $"{region.name} is marked as besieged and blockaded {marked}, but is {real}";

    /// <summary>Finds units still in panic. Panic ends with the battle, or with the flights in which it began.</summary>
    IEnumerable<string> lastingPanics() =>
        from unit in sc.units
        where unit.isInPanic
        select $"{unit.name} of {unit.nation?.name} is still in panic";
}
