namespace Orvane.App;

/// <summary>Writes events of the war into the log. If several people share the screen, each of them has a log of their own, which contains
/// only what that player may know.</summary>
sealed partial class WarReport(ScenarioController sc, WarSight sight, GameLogStrip log) : IWarListener
{
    /// <summary>The turn, type and player of the phase that began last, and of the phase before it.</summary>
    (int, GamePhaseType, QV_Player?) phase,
        phaseBefore;

    public Task show(IReadOnlyList<GameEvent> happened)
    {
        if (happened.OfType<PhaseBegan>().LastOrDefault() is { } began)
            (phaseBefore, phase) = (phase, (sc.currentTurn, began.phase.type, began.player));
        foreach (var one in happened.Where(one => one is not StructureTaken town || !isToldWithLand(town, happened)))
        foreach (var reader in sc.players)
            if (sc.isLocalHuman(reader) && textOf(one, reader) is { Length: > 0 } text)
                log.tell(text, reader);
        tellLosses(happened);
        return Task.CompletedTask;
    }

    /// <summary>Whether the report about a conquered region also covers its town. That is so if both have the same name and were taken at
    /// the same time.</summary>
    static bool isToldWithLand(StructureTaken town, IReadOnlyList<GameEvent> happened) =>
        happened
            .OfType<RegionTaken>()
            .Any(land => (land.from, land.by) == (town.from, town.by) && isNamedAfterLand(town.structure, land.region));

    static bool isNamedAfterLand(QV_Structure town, QV_Region land) => land.structure == town && L.str(land.name) == L.str(town.name);

    /// <param name="fedOthers">Whether the unit was a supply column that was used up to supply other units.</param>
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

    /// <summary>Reports the names of units that were lost outside of fights. Units lost in the same region and for the same reason share a
    /// line.</summary>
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
            BattleEnded { result: var battle } when isReported(reader, battle) => fight(battle),
            BombsDropped raid when sight.isKnown(reader, raid.region, sc.nationSides.sideFor(raid.bombers), raid.region.nationSide) =>
                bombs(
                    sc.nationSides.sideFor(raid.bombers),
                    raid.region,
                    raid.battle.stepsLostCountDefender > 0 ? raid.region.bombedCount : 0
                ),
            BombsKept kept when reader.owns(kept.bombers.nation) => bombsKept(kept, reader.nationSide),
            // The report names the town too, unless it is a fortress that still resists after the region around it was lost.
            RegionTaken taken when hasSeen(reader, taken.region, witnessesNow(taken.region), taken.by, taken.from) => landTaken(
                taken.region,
                taken.by,
                withTown: taken.region.structure is not { } town || taken.by?.contains(town.nation) != false
            ) + pointsLost(taken, reader),
            StructureTaken taken
                when hasSeen(reader, sc.regions.withStructure(taken.structure), witnessesNow(taken.structure), taken.by, taken.from) =>
                townTaken(taken.structure, taken.by),
            ReinforcementArrived { result: { acceptedUnits: { isEmpty: false } units, destinationRegion: { } region } }
                when reader.owns(units.nation) => L.str(
                "Report_Reinforcement",
                string.Join(", ", units.Select(unit => L.str(unit.name)).Distinct()),
                L.str(region.name)
            ),
            // Reports arriving troops of other sides only if the map shows them too. Their names are secret, so only the side and the
            // region are given.
            ReinforcementArrived { result: { acceptedUnits: { } units, destinationRegion: { } region } }
                when units.Any(unit => !unit.hidden && !unit.insideHost) && sight.isKnown(reader, region) => L.str(
                "Report_TroopsSeen",
                name(sc.nationSides.sideFor(units)),
                L.str(region.name)
            ),
            LeaderReplaced replaced when reader.owns(replaced.successor.nation) => L.str(
                replaced.asReinforcement ? "Report_LeaderFollows" : "Report_LeaderReplaced",
                L.str(replaced.successor.name),
                L.str(replaced.leader.name)
            ),
            LeaderRecovered well when reader.owns(well.leader.nation) => L.str("Report_LeaderRecovered", L.str(well.leader.name)),
            // The log names the enemy units that were overrun. Before, the player could see only their counter.
            StackOverran met when reader.owns(met.stack.nation) => L.str(
                "Report_EnemiesOverrun",
                string.Join(", ", met.victims.Select(unit => L.str(unit.name))),
                L.str(met.region.name)
            ),
            CardsLeftPlay left when left.cards.Where(hasLasted).ToList() is { Count: > 0 } ended => L.str(
                "Report_CardsEnded",
                CardWords.titles(ended)
            ),
            OrderCarriedOut done when reader.owns(done.units.nation) => OrderWords.of(done),
            // Reports when units of the reader were moved in another player's turn, for example by a card. Retreats are reported with the
            // fight, and aircraft that return to their bases are not worth a line.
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
                (feedback.targetObjects?.OfType<QV_Unit>() ?? []).Where(reader.owns)
            ),
            EffectShown { feedback: { type: CardEffectGUIFeedbackType.RemovedCards, effect.card: { } card, targetObjects: { } removed } }
                when removed.OfType<QV_Card>().Where(one => one.side == reader.nationSide).ToList() is { Count: > 0 } own => L.str(
                "Report_UnitsRemoved",
                L.str(card.name),
                CardWords.titles(own)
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

    /// <summary>Returns a line about the targets that were chosen for a card. The reader's own units are named. For units of others, only
    /// the region is given, and only if the reader can see it.</summary>
    string? aims(ChoiceMade made, QV_Player reader)
    {
        var names = made
            .request.getSelection()
            .Cast<object>()
            .Select(item => Target.of(item, sc, reader))
            .Where(target => target.region != null && target.isKnownTo(reader, sight))
            .Select(target =>
                target.item is QV_Structure || target.item is QV_Unit && reader.owns(target.units)
                    ? target.name
                    : L.str(target.region!.name)
            )
            .Distinct()
            .ToList();
        // The text differs if the player who chose the targets is not the one whose turn it is. An example is the owner of units that an
        // opponent's card moves away.
        string key = made.player == sc.players.current ? "Report_CardAims" : "Report_CardChoice";
        return names.Count == 0 ? null : L.str(key, name(made.player), string.Join(", ", names));
    }

    /// <summary>Whether the card still had an effect after the phase in which it was played. Only then is its end worth a line in the log.
    /// Cards of the lessons are never reported.</summary>
    bool hasLasted(QV_Card card)
    {
        var played = (card.lastPlayTurn, card.phaseLastPlayed, card.lastPlayCurrentPlayer);
        // Most cards that act only once leave play when the next phase begins.
        return !card.tutorial && played != phase && played != phaseBefore;
    }

    readonly HashSet<(int turn, QV_Player reader, QV_Card card)> named = [];

    /// <summary>Names the cards that have just had an effect. Each card is named only once a turn, even if it acts more often. Null when
    /// there is nothing to report.</summary>
    string? effects(CardsShaken acted, QV_Player reader)
    {
        var news = acted.cards.Where(card => named.Add((sc.currentTurn, reader, card))).ToList();
        return news.Count == 0 ? null : L.str("Report_CardsAct", CardWords.titles(news));
    }

    /// <summary>Returns the line which reports that a card was played. With `isAway`, the line says that the computer played it for an
    /// absent player.</summary>
    public static string cardPlayed(string by, QV_Card card, bool isAway) =>
        L.str(isAway ? "Report_CardPlayedFor" : "Battle_Log_Has_Played_Card", by, L.str(card.name));

    List<Guid>? witnessesNow(QV_CoreModel place) => sc.statistics.witnesses(sc.currentTurn, sc.players.current, place.id);

    /// <summary>Whether the player could see an event at the time when it happened. Later the player may see more or less of the
    /// map.</summary>
    /// <param name="witnesses">The ids of the sides that saw the event. Null when they were not recorded: then the present view of the map
    /// decides.</param>
    /// <param name="parties">The sides that took part in the event. They always know about it.</param>
    bool hasSeen(QV_Player reader, QV_Region? region, List<Guid>? witnesses, params ReadOnlySpan<QV_NationSide?> parties) =>
        witnesses == null
            ? sight.isKnown(reader, region, parties)
            : reader.nationSide is { } side && (parties.Contains(side) || witnesses.Contains(side.id));

    /// <summary>Whether the log of this player contains a line about the battle. Battles in the air are reported only to players who took
    /// part in them.</summary>
    bool isReported(QV_Player reader, StatisticBattle battle) =>
        hasFought(reader, battle) || battle.witnesses is { } witnesses && hasSeen(reader, battle.region, witnesses);

    /// <summary>Whether units of the player took part in the battle, even if the player was neither the attacker nor the main
    /// defender.</summary>
    static bool hasFought(QV_Player reader, StatisticBattle battle) =>
        battle.attacker == reader.nationSide
        || battle.defender == reader.nationSide
        || battle.engagedUnits?.Any(unit => reader.owns(unit.nation)) == true;

    /// <summary>Returns a sentence about the result of a fight. It is used when the fight happens, and again when a saved war is
    /// continued.</summary>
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

    /// <summary>Returns how many victory points the reader has lost with the region. Empty for all other players, and if no points were
    /// lost.</summary>
    static string pointsLost(RegionTaken taken, QV_Player reader) =>
        taken.from == reader.nationSide ? pointsLost(taken.gains.Where(gain => gain.side == taken.from).Sum(gain => gain.vpChange)) : "";

    static string pointsLost(int change) => change < 0 ? $" {Sums.pair(L.str("General_VictoryPoints"), Sums.change(change))}." : "";

    static string townTaken(QV_Structure town, QV_NationSide? by) => L.str("Report_TownTaken", name(by), L.str(town.name));

    static string cardsLost(QV_Player by, IEnumerable<QV_Card> cards) => L.str("Report_CardsLost", name(by), CardWords.titles(cards));

    static string? unitsRemoved(QV_Card card, IEnumerable<QV_Unit> units) =>
        string.Join(", ", units.Select(unit => L.str(unit.name))) is { Length: > 0 } names
            ? L.str("Report_UnitsRemoved", L.str(card.name), names)
            : null;

    /// <summary>The last line of the log, which says who has won the war.</summary>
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
