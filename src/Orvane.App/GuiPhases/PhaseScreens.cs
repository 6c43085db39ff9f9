namespace Orvane.App;

/// <summary>Announces each phase with a title, opens its screen over the map, and closes the screen when the phase ends.</summary>
sealed class PhaseScreens(GameScene game, War war) : IWarListener
{
    /// <summary>The screen of the current phase, even if the player has already closed it. Null if the phase has no screen.</summary>
    public GUIScene? current { get; private set; }

    public async Task show(IReadOnlyList<GameEvent> happened)
    {
        foreach (var one in happened)
            switch (one)
            {
                case PhaseBegan began when war.isPlayedByHand(began.phase) && began.phase.showTitle:
                    await game.hud.showPhaseTitle(began.phase, began.player);
                    break;
                case PhaseReady ready when war.opensScreen(ready.phase):
                    // Closes the page of a town that the player may have opened between two phases. The new screen would cover it.
                    game.openScreens.OfType<GUIStructureInfos>().FirstOrDefault()?.close();
                    current = game.open(game.program.warScreens.build(ready.phase.type, game));
                    break;
                case PhaseEnded:
                    end();
                    break;
            }
    }

    void end()
    {
        current = null;
        foreach (var screen in (GUIScene[])[.. game.openScreens.Where(screen => screen.isPhaseScene)])
            screen.close();
    }
}
