namespace Orvane.App;

// Passes events and questions of the war on to all listeners, such as the map, the log and the open screens.
partial class GameScene
{
    /// <summary>All listeners that are not screens. If a class reacts to events or questions of the war by opening a window, add it
    /// here.</summary>
    public List<IWarListener> listeners { get; }

    /// <summary>The screens that are open over the map, the topmost first.</summary>
    public IEnumerable<GUIScene> openScreens => program.stage.screens.all.OfType<GUIScene>().Reverse();

    /// <summary>Shows the events to all listeners. The war waits until they have finished.</summary>
    public async Task show(IReadOnlyList<GameEvent> happened)
    {
        // If several phases in a row end by themselves, only one of them begins in each frame, so that the window still reacts.
        if (happened.Any(one => one is PhaseBegan) && !await program.stage.clock.wait(0, this))
            return;
        // A die can decide whether cards lose their effect. The log reports these cards last, because it must not reveal the result before
        // the player has seen the die.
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

    /// <summary>Makes the war wait while the menu is open over it. If the player is leaving the war, it waits as soon as all orders have
    /// been saved. Also waits for the next frame if the work of the current frame has taken too long.</summary>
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
