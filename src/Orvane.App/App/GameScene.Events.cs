namespace Orvane.App;

// Hands the war's events and questions on. Each listener knows by itself what they mean to it.
partial class GameScene
{
    /// <summary>Those that stand beside the screens. One that opens a window for an event or a question is added here.</summary>
    public List<IWarListener> listeners { get; }

    /// <summary>The topmost first.</summary>
    public IEnumerable<GUIScene> openScreens => program.stage.screens.all.OfType<GUIScene>().Reverse();

    /// <summary>The war waits until all have shown it.</summary>
    public async Task show(IReadOnlyList<GameEvent> happened)
    {
        // Phases that pass by themselves come one a frame, so that the window stays alive.
        if (happened.Any(one => one is PhaseBegan) && !await program.stage.clock.wait(0, this))
            return;
        // What a die has decided stands in the log when the die has been seen, and not before.
        GameEvent[] decided = happened.Any(one => one is DurationDieRolled) ? [.. happened.OfType<CardsLeftPlay>()] : [];
        foreach (var listener in (IWarListener[])[war.autosaves, sounds, .. openScreens, .. listeners])
        {
            await rest();
            if (stage == null)
                return;
            await listener.show(listener == report ? [.. happened.Where(one => !decided.Contains(one))] : happened);
        }
        await report.show(decided);
    }

    /// <summary>The war stands still while a menu lies over it, and when somebody
    /// leaves it as soon as all is saved. It also leaves a full frame alone.</summary>
    public async Task rest()
    {
        if (program.stage.isFrameFull && !await program.stage.clock.wait(0, this))
            return;
        while (war.isBeingLeft ? !war.hasUnsavedOrders : program.isMenuOpen)
            if (!await program.stage.clock.wait(0, this))
                return;
    }

    public Task? ask(Question question)
    {
        foreach (var listener in (IWarListener[])[.. openScreens, .. listeners])
            if (listener.ask(question) is { } taken)
                return taken;
        return null;
    }
}
