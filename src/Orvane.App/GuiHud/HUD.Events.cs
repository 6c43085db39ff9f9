namespace Orvane.App;

// Updates the HUD after events of the war.
partial class HUD
{
    public Task show(IReadOnlyList<GameEvent> happened)
    {
        playerInfos.holdsTreasury |= happened.Any(one =>
            one is EffectShown { feedback: { type: CardEffectGUIFeedbackType.TreasuryChange, value2: not 0 } }
        );
        foreach (var one in happened)
            follow(one);
        return Task.CompletedTask;
    }

    /// <summary>Called when the die that changes the treasury has come to rest.</summary>
    public void showTreasury()
    {
        playerInfos.holdsTreasury = false;
        updateHUDInfos();
    }

    void follow(GameEvent happened)
    {
        switch (happened)
        {
            case PhaseEnded when sc.current!.outcomeType != GameOutcomeType.None:
                closePhase();
                break;
            // When a phase ends, the next one has already become the current phase.
            case PhaseEnded or PhaseBegan:
                onPhaseChanged();
                break;
            case PhaseReady ready:
                open(ready.phase);
                break;
            case AllUnitsMoved:
                onAllUnitsMoved();
                break;
            case OrderCarriedOut { order: EntrenchOrder, units: var units } when scene.isPlayedByHand:
                stackCycleButton.hold(units);
                break;
            case PlanningBegan:
                showAIComputation(true);
                break;
            case PlanningEnded:
                showAIComputation(false);
                break;
            case WarDecided
            or ResourcesChanged
            or RegionTaken
            or StructureTaken
            or BattleEnded
            or EffectShown
            or CardsDrawn
            or CardsDiscarded:
                updateHUDInfos();
                break;
        }
    }

    // Hides the HUD if the phase's screen needs its room. If no screen opens, the HUD stays.
    void open(QV_Phase phase)
    {
        show(!(phase.hideHUD && scene.opensScreen));
        updateHUDInfos();
        if (phase is ZUN_MovementPhase movement && scene.isPlayedByHand)
            openMovement(movement);
    }
}
