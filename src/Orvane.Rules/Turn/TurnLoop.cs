namespace Orvane.Rules;

/// <summary>Plays a war phase by phase until it is decided. One plain loop: nothing calls the next phase from inside the last.</summary>
public sealed class TurnLoop(ScenarioController sc)
{
    readonly Table table = sc.table;
    readonly PhaseController phases = sc.phases;
    readonly CardPlay cardPlay = new(sc);

    /// <summary>Stops the war between two phases, for a turn that is sent away by e-mail.</summary>
    public bool stopBeforeNext { get; set; }

    /// <summary>Ends when the war gets its outcome. Called again, it goes
    /// on: a decided war may be played on, up to its last turn.</summary>
    public async Task run()
    {
        var outcome = sc.current!.outcomeType;
        stopBeforeNext = false;
        while (!stopBeforeNext && sc.current.outcomeType == outcome && !sc.current.isOver)
        {
            var (phase, player) = (phases.current, sc.players.current!);
            await playPhase(phase, player);
            goToNextPhase();
            await table.show(new PhaseEnded(phase, player));
        }
    }

    async Task playPhase(QV_Phase phase, QV_Player player)
    {
        SharedData.randomLog?.write($"***** Entering new phase {phase.name} *****");
        await table.show(new PhaseBegan(phase, player));
        await cardPlay.onPhaseChanged();
        await cardPlay.playPrePhaseCards();

        bool isReady = phase.initialize(sc);
        sc.cards.shakeRecentlyActiveCards(table);
        if (!isReady)
            return;
        phase.onExecutionSuccess();
        await table.show(new PhaseReady(phase, player));
        await phase.execute(sc);
    }

    // No wait in here: a save must never find a phase that is half ended.
    void goToNextPhase()
    {
        var ended = phases.current;
        ended.endExecute(sc);
        ended.reset(false);
        ZUN_PhaseSiege.liftAbandoned(sc);
        if (ended is ZUN_PhaseBeginTurn && phases.the<ZUN_PhaseSummary>().canExecute(sc))
            phases.overrideToSummaryPhase();

        do phases.nextPhase(sc);
        while (!PhaseController.isIndispensable(phases.currentPhaseType) && !sc.userProfile.isEnabled(phases.currentPhaseType));

        // Here and nowhere else: a game loaded in the middle of a phase offers its cards no second time.
        phases.forgetCardPlay();
    }
}
