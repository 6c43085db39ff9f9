namespace Orvane.Rules;

/// <summary>The last phase of a player's turn. After the last player's turn it decides whether the war continues.</summary>
public partial class ZUN_PhaseEndTurn : QV_Phase
{
    bool counted;

    /// <summary>Whether the war ends with this phase: either its outcome has just been decided, or the war was continued after the decision
    /// and its last turn is now over.</summary>
    public bool endsWar { get; private set; }

    public bool nextPlayerIsEmail(ScenarioController sc) =>
        sc.current?.match?.type == MatchType.Email && sc.isEmailPlayer(sc.nextPlayer(true));

    /// <summary>Whether the war must be sent to another device by e-mail. There are three cases: the next player is at another device, the
    /// war is over, or a player at another device has just lost and would otherwise wait for ever.</summary>
    public bool isToBeSent(ScenarioController sc) =>
        nextPlayerIsEmail(sc)
        || sc.players.Any(player => player.hasJustLost && sc.isEmailHuman(player) && !peopleLeft(sc).Contains(player.matchIdentifier))
        || sc.current is { match.type: MatchType.Email, outcomeType: not GameOutcomeType.None } && sc.players.Any(sc.isEmailHuman);

    // Computer sides may be played at the device of a human player who is out of the war. From now on, these sides are played at the
    // current device. Otherwise the eliminated player would have to take part in the war only to let the computer play.
    static void takeOverComputers(ScenarioController sc)
    {
        var left = peopleLeft(sc);
        foreach (var player in sc.players)
            if (player.isComputer && sc.isEmailPlayer(player) && !left.Contains(player.matchIdentifier))
                player.matchIdentifier = sc.userProfile.userEmail;
    }

    /// <summary>The e-mail addresses of the human players who are still in the war. One of them may lead several sides.</summary>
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

    /// <summary>Always true: every player may see this phase, because its screen opens only when there is something to show.</summary>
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
            counted = true; // saved, so that a war loaded here does not count again
        }
        endsWar =
            sc.currentPlayerIsLast()
            && scenario.outcomeType != GameOutcomeType.None
            && (hasOutcomeToTell(sc) || scenario.currentTurn >= scenario.lastTurn);
        takeOverComputers(sc);
        // After an ordinary turn the screen does not open.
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

    /// <summary>Whether a player has won or lost in this turn.</summary>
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

    // Removes repairs and cards that the player bought but could not use. Otherwise the next player would get them.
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

    /// <summary>Heals the wounded leaders of the current side. At the first end of turn after the wound only the mark JustWounded is
    /// removed, at the next one the leader is healed.</summary>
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
                // The healed leader commands the units around it again, so its penalty for too many units may change.
                sc.regions.regionWith(leader, true, false)?.stackFor(leader, true)?.toStack().updateGradePenalty();
            }
        }
    }
}
