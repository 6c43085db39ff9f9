namespace Orvane.App;

// Hands the war's events and questions on. Each listener knows by itself what they mean to it.
partial class GameScene
{
    /// Those that stand beside the screens. One that opens a window for an event or a question is added here.
    public List<IWarListener> listeners { get; }

    /// The topmost first.
    public IEnumerable<GUIScene> openScreens => program.stage.screens.all.OfType<GUIScene>().Reverse();

    /// The war waits until all have shown it.
    public async Task show(IReadOnlyList<GameEvent> happened)
    {
        // Phases that pass by themselves come one a frame, so that the window stays alive.
        if (happened.Any(one => one is PhaseBegan) && !await program.stage.clock.wait(0, this))
            return;
        // It is current and nothing of it has happened: the time to save, before anything is drawn.
        if (happened.Any(one => one is PhaseBegan))
            await program.autoSave(onlyCurrentPhase: false);
        foreach (var listener in (IWarListener[])[sounds, .. openScreens, .. listeners])
        {
            if (stage == null)
                return;
            await listener.show(happened);
        }
    }

    public Task? ask(Question question)
    {
        foreach (var listener in (IWarListener[])[.. openScreens, .. listeners])
            if (listener.ask(question) is { } taken)
                return taken;
        return null;
    }
}
