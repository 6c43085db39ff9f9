namespace Orvane.App;

/// Puts the war's events into words, for each person at this screen his own: what the fog or another hand hides is not told.
sealed class WarReport(ScenarioController sc, WarSight sight, GameLogStrip log) : IWarListener
{
    public Task show(IReadOnlyList<GameEvent> happened)
    {
        foreach (var one in happened)
        foreach (var reader in sc.players)
            if (sc.isLocalHuman(reader) && textOf(one, reader) is { Length: > 0 } text)
                log.tell(text, reader);
        tellLosses(happened);
        return Task.CompletedTask;
    }

    sealed record Loss(UnitDamageCause cause, QV_Region place, QV_Nation? nation);

    /// Who starves or is not paid for is called by name, all of one place together.
    void tellLosses(IReadOnlyList<GameEvent> happened)
    {
        foreach (
            var lost in happened
                .OfType<UnitKilled>()
                .Where(one => one.place != null)
                .GroupBy(one => new Loss(one.cause, one.place!, one.unit.nation))
        )
        foreach (var reader in sc.players)
            if (sc.isLocalHuman(reader) && reader.owns(lost.Key.nation))
                log.tell(
                    L.str(
                        lost.Key.cause == UnitDamageCause.LackOfSupply ? "Report_Starved" : "Report_Unpaid",
                        string.Join(", ", lost.Select(one => L.str(one.unit.name))),
                        L.str(lost.Key.place.name)
                    ),
                    reader
                );
    }

    /// A war that goes on begins with what its readers have seen since the turn before their last one.
    public void recall()
    {
        foreach (var reader in sc.players.Where(sc.isLocalHuman))
        {
            foreach (string line in lastRound(reader))
                log.tell(line, reader);
            if (sc.phases.current is not ZUN_PhaseBeginTurn)
                log.tell(L.str("Report_Turn", sc.currentTurn, name(sc.players.current!)), reader);
        }
    }

    IEnumerable<string> lastRound(QV_Player reader)
    {
        int end = reader == sc.players.current ? sc.currentTurn : sc.currentTurn + 1;
        foreach (var card in sc.statistics.getCardsPlayedSince(sc, end - 2, reader, end, reader) ?? [])
            yield return cardPlayed(name(card.side), card, sc.wasAway(sc.players.with(card.side), card.lastPlayCurrentPlayer));
        foreach (var battle in sc.statistics.statisticBattleSince(sc, end - 2, reader, end, reader) ?? [])
            yield return L.str("Report_BattleWon", name(battle.winnerSide), L.str(battle.region!.name), name(battle.loserSide));

        var then = sc.statistics.getRegionOwners(end - 2, reader)
            ?? sc.statistics.getRegionOwners(sc.current!.firstTurn - 1, sc.openingPlayer);
        foreach (var (id, held) in then ?? [])
        foreach (var region in sc.regions.getRegionListFromGuidList(held) ?? new())
            if (
                region.nationSide is { } owner
                && owner != sc.players[id]?.nationSide
                && sight.isKnown(reader, region, owner, sc.players[id]?.nationSide)
            )
                yield return L.str("Report_RegionTaken", name(owner), L.str(region.name));
    }

    string? textOf(GameEvent happened, QV_Player reader) =>
        happened switch
        {
            PhaseBegan { phase: ZUN_PhaseBeginTurn } began => L.str("Report_Turn", sc.currentTurn, name(began.player)),
            CardPlayed played => cardPlayed(name(played.player), played.card, sc.isEmailHuman(played.player)),
            CardsDrawn drawn when drawn.player == reader => L.str(
                "Report_CardsDrawn",
                string.Join(", ", drawn.cards.Select(card => L.str(card.name)))
            ),
            CardsDiscarded lost when lost.owner == reader && lost.chooser != reader => L.str(
                "Report_CardsLost",
                name(lost.chooser),
                string.Join(", ", lost.cards.Select(card => L.str(card.name)))
            ),
            BattleEnded battle => fight(battle, reader),
            BombsDropped raid => bombs(raid, reader),
            RegionTaken taken when sight.isKnown(reader, taken.region, taken.by, taken.from) => L.str(
                // A fortress may hold out in the middle of lost land.
                taken.region.structure
                    is { } town
                && taken.by?.contains(town.nation) == false
                    ? "Report_LandTaken"
                    : "Report_RegionTaken",
                name(taken.by),
                L.str(taken.region.name)
            ),
            StructureTaken taken when sight.isKnown(reader, sc.regions.withStructure(taken.structure), taken.by, taken.from) => L.str(
                "Report_TownTaken",
                name(taken.by),
                L.str(taken.structure.name)
            ),
            ReinforcementArrived { result: { acceptedUnits: { isEmpty: false } units, destinationRegion: { } region } }
                when reader.owns(units.nation) => L.str(
                "Report_Reinforcement",
                string.Join(", ", units.Select(unit => L.str(unit.name)).Distinct()),
                L.str(region.name)
            ),
            LeaderReplaced replaced when reader.owns(replaced.successor.nation) => L.str(
                "Report_LeaderReplaced",
                L.str(replaced.successor.name),
                L.str(replaced.leader.name)
            ),
            OrderCarriedOut done when reader.owns(done.units.nation) => OrderWords.of(done),
            StackIntercepted met when reader.owns(met.stack.nation) || reader.owns(met.enemies.nation) => met.text,
            WarDecided => outcome,
            _ => null,
        };

    /// Nobody plays a card while he is away: the computer does it for him.
    public static string cardPlayed(string by, QV_Card card, bool isAway) =>
        L.str(isAway ? "Report_CardPlayedFor" : "Battle_Log_Has_Played_Card", by, L.str(card.name));

    string? fight(BattleEnded ended, QV_Player reader)
    {
        var (battle, result) = (ended.battle, ended.result);
        if (
            battle.region is not { } region
            || !sight.isKnown(reader, region, battle.attacker.player?.nationSide, battle.defender.player?.nationSide)
        )
            return null;
        return result.winnerSide is { } winner
            ? L.str("Report_BattleWon", name(winner), L.str(region.name), name(result.loserSide))
            : L.str("Report_BattleDrawn", L.str(region.name));
    }

    string? bombs(BombsDropped raid, QV_Player reader)
    {
        var (by, region) = (sc.nationSides.sideFor(raid.bombers), raid.region);
        return !sight.isKnown(reader, region, by, region.nationSide) ? null
            : raid.battle.stepsLostCountDefender > 0 ? L.str("Report_Bombed", name(by), L.str(region.name), region.bombedCount)
            : L.str("Report_BombsMissed", name(by), L.str(region.name));
    }

    /// Who has won, in one line.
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

    static string name(QV_Player player) => L.str(player.name);

    static string name(QV_NationSide? side) => side == null ? "" : L.str(side.name);
}
