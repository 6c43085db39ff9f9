namespace Orvane.App;

// Passes events and questions of the war on to the listeners, which decide what to do with them.
partial class GameScene
{
    /// <summary>The listeners that are not screens. Add those here that open a window for an event or a question.</summary>
    public List<IWarListener> listeners { get; }

    /// <summary>The screens that are open over the map, the topmost first.</summary>
    public IEnumerable<GUIScene> openScreens => program.stage.screens.all.OfType<GUIScene>().Reverse();

    /// <summary>Shows the events to all listeners, and lets the war wait until they are done.</summary>
    public async Task show(IReadOnlyList<GameEvent> happened)
    {
        // Some phases end by themselves. With one phase in each frame the window stays responsive.
        if (happened.Any(one => one is PhaseBegan) && !await program.stage.clock.wait(0, this))
            return;
        // The log must not tell what a die has decided before the die has been seen.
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

    /// <summary>Makes the war wait while the menu is open over it. When the war is being left, it waits from the last save on. Also waits
    /// for the next frame if the work of the current frame has taken too long.</summary>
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
