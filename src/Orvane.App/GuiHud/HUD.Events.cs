namespace Orvane.App;

// Updates the panels around the map after events of the war.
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

    /// <summary>Shows the new treasury. Call this when the player has seen the die that has changed it.</summary>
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
            // The end of a phase is handled like the beginning of the next one, because the next phase is already the current one when the
            // end is reported.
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

    // Hides the panels around the map if the screen of the new phase needs their room. If the phase opens no screen, they stay visible.
    void open(QV_Phase phase)
    {
        show(!(phase.hideHUD && scene.opensScreen));
        if (scene.opensScreen)
            info.close();
        updateHUDInfos();
        if (phase is ZUN_MovementPhase movement && scene.isPlayedByHand)
            openMovement(movement);
    }
}
