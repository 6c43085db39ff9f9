namespace Orvane.App;

/// <summary>Announces each phase, opens its screen over the map, and closes it with the phase.</summary>
sealed class PhaseScreens(GameScene game, War war) : IWarListener
{
    /// <summary>The screen of the current phase, even if it has already been closed. Null if the phase has none.</summary>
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
                    // The player may have opened a town between two phases. Its page would lie below the new screen.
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
