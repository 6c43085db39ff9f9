namespace Orvane.Rules;

/// <summary>Plays a war phase by phase until it is decided. Only this loop starts phases: no phase starts the next one.</summary>
public sealed class TurnLoop(ScenarioController sc)
{
    readonly Table table = sc.table;
    readonly PhaseController phases = sc.phases;
    readonly CardPlay cardPlay = new(sc);

    /// <summary>Set this to stop the war before the next phase, because the turn is sent away by e-mail.</summary>
    public bool stopBeforeNext { get; set; }

    /// <summary>Plays until the outcome of the war changes. Call it again to continue a decided war, up to its last turn.</summary>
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

    // Do not wait in this method: otherwise the war could be saved while a phase has only partly ended.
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

        // The state of playing cards is reset only after a phase has ended. Otherwise a war that is loaded in the middle of a phase would
        // let the player play cards again.
        phases.forgetCardPlay();
    }
}
