namespace Orvane.Rules;

/// <summary>Closes a player's turn; the last player's end of turn decides whether the war goes on.</summary>
public partial class ZUN_PhaseEndTurn : QV_Phase
{
    bool counted;

    /// <summary>The war is decided in this end of turn, or was played on up to here: nobody has to play after it.</summary>
    public bool endsWar { get; private set; }

    public bool nextPlayerIsEmail(ScenarioController sc) =>
        sc.current?.match?.type == MatchType.Email && sc.isEmailPlayer(sc.nextPlayer(true));

    /// <summary>The war goes on at another device. Its end is sent as well: everybody wants to see it. So is the turn after which somebody
    /// elsewhere is out, for he would wait for ever.</summary>
    public bool isToBeSent(ScenarioController sc) =>
        nextPlayerIsEmail(sc)
        || sc.players.Any(player => player.hasJustLost && sc.isEmailHuman(player) && !peopleLeft(sc).Contains(player.matchIdentifier))
        || sc.current is { match.type: MatchType.Email, outcomeType: not GameOutcomeType.None } && sc.players.Any(sc.isEmailHuman);

    // Whoever is struck out need not go on for the sake of a computer's side at his device: it moves to this one.
    static void takeOverComputers(ScenarioController sc)
    {
        var left = peopleLeft(sc);
        foreach (var player in sc.players)
            if (player.isComputer && sc.isEmailPlayer(player) && !left.Contains(player.matchIdentifier))
                player.matchIdentifier = sc.userProfile.userEmail;
    }

    /// <summary>Their addresses. Somebody may lead several sides.</summary>
    static HashSet<string> peopleLeft(ScenarioController sc) =>
        [.. sc.players.Where(player => player is { isHuman: true, eliminated: false }).Select(player => player.matchIdentifier)];

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.EndTurn);
        showNextPhaseButton = true;
        isAIPlayable = false;
        cancelInitScene = false;
        endsWar = false;
        counted = false;
        endGameRegionGains = endGameStructureGains = null;
        endGameValuableUnits = null;
    }

    /// <summary>Its screen opens only when there is something to tell.</summary>
    public override bool concerns(QV_Player player) => true;

    public override bool initialize(ScenarioController sc)
    {
        var scenario = sc.current!;
        sc.phases.the<ZUN_PhaseSupply>().updateRegions(sc);
        if (!counted)
        {
            foreach (var player in sc.players)
                player.hasJustLost = false;
            if (sc.currentPlayerIsLast() && scenario.outcomeType == GameOutcomeType.None)
                decideWar(sc);
            sc.structures.fusionAnchorUnitStacks();
            getVPFromCards(sc);
            counted = true; // saved: a game loaded here counts nothing twice
        }
        endsWar =
            sc.currentPlayerIsLast()
            && scenario.outcomeType != GameOutcomeType.None
            && (hasOutcomeToTell(sc) || scenario.currentTurn >= scenario.lastTurn);
        takeOverComputers(sc);
        // An ordinary end of turn holds nobody up.
        cancelInitScene = !(hasEndGameGains || hasOutcomeToTell(sc) || isToBeSent(sc));
        isAIPlayable = hasSomethingToShow(sc);
        return true;
    }

    void decideWar(ScenarioController sc)
    {
        var scenario = sc.current!;
        if (scenario.currentTurn == scenario.lastTurn)
        {
            getVPFromEndGameControl(sc);
            getVPFromUnitSurvival(sc);
        }
        sc.updateVictoryConditions();
        if (scenario.outcomeType == GameOutcomeType.None)
            return;

        sc.userProfile.completedScenariosCurrentVersion++;
        sc.table.tell(new WarDecided(scenario.outcomeType));
    }

    public bool hasEndGameGains =>
        endGameRegionGains is { Count: > 0 } || endGameStructureGains is { Count: > 0 } || endGameValuableUnits is { Count: > 0 };

    /// <summary>Somebody has won or lost in this turn.</summary>
    public bool hasOutcomeToTell(ScenarioController sc) =>
        sc.currentPlayerIsLast()
        && (sc.hasNewLoosingConditions || sc.current!.winningConditions?.Exists(met => met.turnMet == sc.currentTurn) == true);

    bool hasSomethingToShow(ScenarioController sc) =>
        !sc.players.current!.isComputer || isToBeSent(sc) || hasEndGameGains || hasOutcomeToTell(sc);

    public override void endExecute(ScenarioController sc)
    {
        healWoundedLeaders(sc);
        sc.statistics.addStatisticsEndTurn(sc, sc.currentTurn);
        sc.units.resetMove();
        sc.units.resetBombing();
        foreach (var region in sc.regions.regions)
            region.removeModificators(ModificatorEffectType.JustConquered, false);
        forgetPurchases(sc);
        sc.openBattlesOfOthers();

        sc.shiftCurrentPlayer();
        if (sc.isBeginPlayer(sc.players.current))
            sc.nextTurn();
        reseed(sc);
    }

    // What one player bought and could not use must not serve the next.
    static void forgetPurchases(ScenarioController sc)
    {
        sc.phases.the<ZUN_PhaseReplacement>().loseTheRest(sc);
        sc.phases.the<ZUN_PhasePurchaseCards>().cardsToBuy = 0;
    }

    static void reseed(ScenarioController sc)
    {
        int seed = SystemUtil.randomRange(int.MinValue, int.MaxValue - 1);
        sc.current!.currentRandomSeed = seed;
        SystemUtil.initRNG(seed);
        SharedData.randomLog?.write($"Random seed set to {seed}", true);
    }

    /// <summary>A leader wounded during a turn is healed at the end of its side's following turn.</summary>
    public void healWoundedLeaders(ScenarioController sc)
    {
        foreach (var leader in sc.units.withSide(sc.players.current?.nationSide) ?? [])
        {
            if (!leader.isLeader || leader.isDead || !leader.hasStatus(UnitStatusType.On_Map) || leader.isFullHealth)
                continue;
            if (leader.hasModificatorEffect(ModificatorEffectType.JustWounded))
                leader.removeModificators(ModificatorEffectType.JustWounded, true);
            else
            {
                leader.fillMaxSteps();
                sc.table.tell(new LeaderRecovered(leader));
                // He leads again those who stand with him.
                sc.regions.regionWith(leader, true, false)?.stackFor(leader, true)?.toStack().updateGradePenalty();
            }
        }
    }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (counted)
            record["turnCounted"] = true;
        if (endsWar)
            record["endsWar"] = true;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        counted = ParserUtil.getBooleanFromDict(dictionary, "turnCounted", false);
        endsWar = ParserUtil.getBooleanFromDict(dictionary, "endsWar", false);
        return base.fromDictionary(dictionary);
    }
}
