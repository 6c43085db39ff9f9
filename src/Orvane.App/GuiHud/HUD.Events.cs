namespace Orvane.App;

// What the HUD makes of the war's events.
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

    /// <summary>The die has fallen.</summary>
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
            // The next one is current already.
            case PhaseEnded or PhaseBegan:
                onPhaseChanged();
                break;
            case PhaseReady ready:
                open(ready.phase);
                break;
            case AllUnitsMoved:
                onAllUnitsMoved();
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

    // A screen may need its room; where none opens, it stays.
    void open(QV_Phase phase)
    {
        show(!(phase.hideHUD && scene.opensScreen));
        updateHUDInfos();
        if (phase is ZUN_MovementPhase movement && scene.isPlayedByHand)
            openMovement(movement);
    }
}
