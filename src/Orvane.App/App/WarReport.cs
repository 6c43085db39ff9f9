namespace Orvane.App;

/// <summary>Writes the war's events into the log, separately for each person at this screen: what the fog or another
/// player's hand hides is left out.</summary>
sealed partial class WarReport(ScenarioController sc, WarSight sight, GameLogStrip log) : IWarListener
{
    public Task show(IReadOnlyList<GameEvent> happened)
    {
        foreach (var one in happened.Where(one => one is not StructureTaken town || !isToldWithLand(town, happened)))
        foreach (var reader in sc.players)
            if (sc.isLocalHuman(reader) && textOf(one, reader) is { Length: > 0 } text)
                log.tell(text, reader);
        tellLosses(happened);
        return Task.CompletedTask;
    }

    /// <summary>Whether the report about the region also covers its town, because both have the same name and fall together.</summary>
    static bool isToldWithLand(StructureTaken town, IReadOnlyList<GameEvent> happened) =>
        happened
            .OfType<RegionTaken>()
            .Any(land => (land.from, land.by) == (town.from, town.by) && isNamedAfterLand(town.structure, land.region));

    static bool isNamedAfterLand(QV_Structure town, QV_Region land) => land.structure == town && L.str(land.name) == L.str(town.name);

    /// <param name="fedOthers">The unit was a supply column that other units have used up.</param>
    sealed record Loss(UnitDamageCause cause, QV_Region place, QV_Nation? nation, bool fedOthers);

    static string wordsFor(UnitDamageCause cause) =>
        cause switch
        {
            UnitDamageCause.LackOfSupply => "Report_Starved",
            UnitDamageCause.Overrun => "Report_Overrun",
            UnitDamageCause.CannotMoveToOrigin => "Report_NoBase",
            UnitDamageCause.CannotRetreat => "Report_NoWayOut",
            UnitDamageCause.StructureOwnerChange => "Report_LostWithTown",
            _ => "Report_Unpaid",
        };

    /// <summary>Reports by name the units that were not lost in a fight, all of one region together.</summary>
    void tellLosses(IReadOnlyList<GameEvent> happened)
    {
        foreach (var reader in sc.players.Where(sc.isLocalHuman))
            if (hitByCards(happened).Where(reader.owns).Select(unit => L.str(unit.name)).Distinct().ToList() is { Count: > 0 } names)
                log.tell(L.str("Report_HitByCard", string.Join(", ", names)), reader);
        foreach (
            var lost in happened
                .OfType<UnitKilled>()
                .Where(one => one.place != null)
                .GroupBy(one => new Loss(
                    one.cause,
                    one.place!,
                    one.unit.nation,
                    one.cause == UnitDamageCause.LackOfSupply && one.unit.isSupply
                ))
        )
        foreach (var reader in sc.players)
            if (sc.isLocalHuman(reader) && reader.owns(lost.Key.nation))
                log.tell(
                    L.str(
                        lost.Key.fedOthers ? "Report_FedOthers" : wordsFor(lost.Key.cause),
                        string.Join(", ", lost.Select(one => L.str(one.unit.name))),
                        L.str(lost.Key.place.name)
                    ),
                    reader
                );
    }

    static IEnumerable<QV_Unit> hitByCards(IReadOnlyList<GameEvent> happened) =>
        happened
            .Select(one =>
                one switch
                {
                    UnitHit { cause: UnitDamageCause.Card } hit => hit.unit,
                    UnitKilled { cause: UnitDamageCause.Card } killed => killed.unit,
                    _ => null,
                }
            )
            .OfType<QV_Unit>();

    string? textOf(GameEvent happened, QV_Player reader) =>
        happened switch
        {
            PhaseBegan { phase: ZUN_PhaseBeginTurn } began => L.str("Report_Turn", sc.currentTurn, name(began.player)),
            CardPlayed played => cardPlayed(name(played.player), played.card, sc.isEmailHuman(played.player)),
            CardsDrawn drawn when drawn.player == reader => L.str("Report_CardsDrawn", CardWords.titles(drawn.cards)),
            CardsDiscarded lost when lost.owner == reader && lost.chooser != reader => cardsLost(lost.chooser, lost.cards),
            ChoiceMade made when !sc.isLocalHuman(made.player) => aims(made, reader),
            CardsShaken acted when reader == sc.players.current && !sc.phases.isInFight => effects(acted, reader),
            BattleEnded battle => fight(battle, reader),
            BombsDropped raid when sight.isKnown(reader, raid.region, sc.nationSides.sideFor(raid.bombers), raid.region.nationSide) =>
                bombs(
                    sc.nationSides.sideFor(raid.bombers),
                    raid.region,
                    raid.battle.stepsLostCountDefender > 0 ? raid.region.bombedCount : 0
                ),
            BombsKept kept when reader.owns(kept.bombers.nation) => bombsKept(kept, reader.nationSide),
            // A fortress may hold out when the land around it is lost.
            RegionTaken taken when sight.isKnown(reader, taken.region, taken.by, taken.from) => landTaken(
                taken.region,
                taken.by,
                withTown: taken.region.structure is not { } town || taken.by?.contains(town.nation) != false
            ) + pointsLost(taken, reader),
            StructureTaken taken when sight.isKnown(reader, sc.regions.withStructure(taken.structure), taken.by, taken.from) => townTaken(
                taken.structure,
                taken.by
            ),
            ReinforcementArrived { result: { acceptedUnits: { isEmpty: false } units, destinationRegion: { } region } }
                when reader.owns(units.nation) => L.str(
                "Report_Reinforcement",
                string.Join(", ", units.Select(unit => L.str(unit.name)).Distinct()),
                L.str(region.name)
            ),
            // About other sides' troops the log says no more than the map shows. Which units arrive, and which are in a town, is secret.
            ReinforcementArrived { result: { acceptedUnits: { } units, destinationRegion: { } region } }
                when units.Any(unit => !unit.hidden && !unit.insideHost) && sight.isKnown(reader, region) => L.str(
                "Report_TroopsSeen",
                name(sc.nationSides.sideFor(units)),
                L.str(region.name)
            ),
            LeaderReplaced replaced when reader.owns(replaced.successor.nation) => L.str(
                "Report_LeaderReplaced",
                L.str(replaced.successor.name),
                L.str(replaced.leader.name)
            ),
            LeaderRecovered well when reader.owns(well.leader.nation) => L.str("Report_LeaderRecovered", L.str(well.leader.name)),
            // Before the attack the player saw only a counter, so the names are reported now.
            StackOverran met when reader.owns(met.stack.nation) => L.str(
                "Report_Overrun",
                string.Join(", ", met.victims.Select(unit => L.str(unit.name))),
                L.str(met.region.name)
            ),
            CardsLeftPlay left when left.cards.Where(hasLasted).ToList() is { Count: > 0 } ended => L.str(
                "Report_CardsEnded",
                CardWords.titles(ended)
            ),
            OrderCarriedOut done when reader.owns(done.units.nation) => OrderWords.of(done),
            // In another player's turn a card may move the reader's troops. Retreats are reported with the
            // fight, and aircraft just return to their bases.
            StackMoved { path: [var from, .., var to], domain: not DomainType.Air } moved
                when sc.players.current != reader && !sc.phases.isInFight && reader.owns(moved.stack) => L.str(
                "Report_Moved",
                string.Join(", ", moved.stack.Select(unit => L.str(unit.name))),
                L.str(from.name),
                L.str(to.name)
            ),
            StackIntercepted met when reader.owns(met.stack.nation) || reader.owns(met.enemies.nation) => met.text,
            AircraftTurnedBack back when reader.owns(back.aircraft.nation) => L.str(
                "Report_BackAtBase",
                string.Join(", ", back.aircraft.Select(unit => L.str(unit.name))),
                L.str(back.aircraft.structureStackIsIn?.shortName ?? back.home.name)
            ),
            EffectShown { feedback: { type: CardEffectGUIFeedbackType.RemovedUnits, effect.card: { } card } feedback } => unitsRemoved(
                card,
                (feedback.targetObjects?.OfType<QV_Unit>() ?? []).Where(unit => !unit.isDead && reader.owns(unit))
            ),
            ReplacementsLost lost when lost.player == reader => L.str("Report_ReplacementsLost", lost.count),
            PurseSpent spent when spent.player == reader => L.str("Report_PurseSpent", Money.sum($"{spent.money}")),
            HiddenUnitsSought sought when sought.by != null && sought.by == reader.nationSide => !sight.isKnown(reader, sought.region)
                ? L.str("Report_SoughtInFog", L.str(sought.region.name))
            : sought.found.isEmpty ? L.str("Report_NobodyHid", L.str(sought.region.name))
            : L.str("Report_Uncovered", L.str(sought.region.name), string.Join(", ", sought.found.Select(unit => L.str(unit.name)))),
            WarDecided => outcome,
            _ => null,
        };

    /// <summary>The targets of a card: the reader's own by name, others by the region where the reader sees them.</summary>
    string? aims(ChoiceMade made, QV_Player reader)
    {
        var names = made
            .request.getSelection()
            .Cast<object>()
            .Select(item => Target.of(item, sc))
            .Where(target => target.region != null && target.isKnownTo(reader, sight))
            .Select(target =>
                target.item is QV_Structure || target.item is QV_Unit && reader.owns(target.units)
                    ? target.name
                    : L.str(target.region!.name)
            )
            .Distinct()
            .ToList();
        // If a card of another player moves units away, their owner may choose where to.
        string key = made.player == sc.players.current ? "Report_CardAims" : "Report_CardChoice";
        return names.Count == 0 ? null : L.str(key, name(made.player), string.Join(", ", names));
    }

    /// <summary>Whether the card lasted longer than the phase in which it was played. Most cards act at once, and their end is not worth
    /// reporting. The orders of a lesson's card remain valid.</summary>
    bool hasLasted(QV_Card card) =>
        !card.tutorial
        && (card.lastPlayTurn, card.phaseLastPlayed, card.lastPlayCurrentPlayer)
            != (sc.currentTurn, sc.phases.currentPhaseType, sc.players.current);

    readonly HashSet<(int turn, QV_Player reader, QV_Card card)> named = [];

    /// <summary>Reports cards that have acted. A card may act many times, but is named only once a turn.</summary>
    string? effects(CardsShaken acted, QV_Player reader)
    {
        var news = acted.cards.Where(card => named.Add((sc.currentTurn, reader, card))).ToList();
        return news.Count == 0 ? null : L.str("Report_CardsAct", CardWords.titles(news));
    }

    /// <summary>Reports that a card was played. When its player is away, the computer plays it, and the text says so.</summary>
    public static string cardPlayed(string by, QV_Card card, bool isAway) =>
        L.str(isAway ? "Report_CardPlayedFor" : "Battle_Log_Has_Played_Card", by, L.str(card.name));

    string? fight(BattleEnded ended, QV_Player reader)
    {
        var battle = ended.battle;
        return
            sight.isKnown(reader, battle.region, battle.attacker.player?.nationSide, battle.defender.player?.nationSide)
            || hasFought(reader, ended.result)
            ? fight(ended.result)
            : null;
    }

    /// <summary>Whether the player took part, even as a third side beside the two main ones.</summary>
    static bool hasFought(QV_Player reader, StatisticBattle battle) =>
        battle.attacker == reader.nationSide
        || battle.defender == reader.nationSide
        || battle.engagedUnits?.Any(unit => reader.owns(unit.nation)) == true;

    /// <summary>Describes a fight, both when it happens and when a saved war is continued.</summary>
    string fight(StatisticBattle result)
    {
        string place = L.nameOf(result.region);
        return result.battleType switch
        {
            BattleType.AerialAAInterception or BattleType.AerialInterceptorInterception => result.interceptionWords(),
            _ => result.winnerSide is { } winner
                ? L.str("Report_BattleWon", name(winner), place, name(result.loserSide))
                : L.str("Report_BattleDrawn", place),
        };
    }

    static string bombs(QV_NationSide? by, QV_Region region, int damage) =>
        damage > 0
            ? L.str("Report_Bombed", name(by), L.str(region.name), damage)
            : L.str("Report_BombsMissed", name(by), L.str(region.name));

    static string bombsKept(BombsKept kept, QV_NationSide? side)
    {
        string why =
            kept.region == null ? "AtBase"
            : side?.contains(kept.region) == true ? "OwnLand"
            : ZUN_PhaseAerialBombing.isWorthBombing(kept.region, side) ? "NotNow"
            : "NoTarget";
        return L.str(
            $"Report_BombsKept_{why}",
            string.Join(", ", kept.bombers.Select(unit => L.str(unit.shortName))),
            L.nameOf(kept.region)
        );
    }

    static string landTaken(QV_Region region, QV_NationSide? by, bool withTown) =>
        L.str(withTown ? "Report_RegionTaken" : "Report_LandTaken", name(by), L.str(region.name));

    /// <summary>A lost region may cost more points than a battle, so its loser is told how many.</summary>
    static string pointsLost(RegionTaken taken, QV_Player reader) =>
        taken.from == reader.nationSide && taken.gains.Where(gain => gain.side == taken.from).Sum(gain => gain.vpChange) is < 0 and var lost
            ? $" {Sums.pair(L.str("General_VictoryPoints"), Sums.change(lost))}."
            : "";

    static string townTaken(QV_Structure town, QV_NationSide? by) => L.str("Report_TownTaken", name(by), L.str(town.name));

    static string cardsLost(QV_Player by, IEnumerable<QV_Card> cards) => L.str("Report_CardsLost", name(by), CardWords.titles(cards));

    static string? unitsRemoved(QV_Card card, IEnumerable<QV_Unit> units) =>
        string.Join(", ", units.Select(unit => L.str(unit.name))) is { Length: > 0 } names
            ? L.str("Report_UnitsRemoved", L.str(card.name), names)
            : null;

    /// <summary>A line that says who has won.</summary>
    public string outcome
    {
        get
        {
            var winners = sc.players.winners;
            return winners.Length == 0
                ? L.str("EndGamePanel_AllPlayersLost")
                : L.str(
                    winners.Length == 1 ? "Report_WarWon" : "Report_WarShared",
                    string.Join(", ", winners.Select(name)),
                    winners[0].victoryPoints
                );
        }
    }

    static string name(QV_Player player) => player.nationSide == null ? L.str(player.name) : name(player.nationSide);

    static string name(QV_NationSide? side) => L.phraseOf(side);
}
