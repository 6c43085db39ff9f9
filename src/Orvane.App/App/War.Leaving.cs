namespace Orvane.App;

// How a war is saved and left without losing a finished move.
partial class War
{
    const float hurry = 20;
    const double longestWait = 10;

    public Autosaves autosaves { get; }

    /// Nothing is on its way: what a save would hold can be gone on with.
    public bool mayBeSaved => !sc.table.isThinking && person is { isWaiting: true };

    /// While cards are at work: the copy of the moment at which a person's phase began. Null when there is none, or when orders
    /// have been given since.
    public SavedGame? beginOfPhase() =>
        !hasUnsavedOrders && sc is { current: { } scenario, players.current: { } player } && sc.isLocalHuman(player)
            ? new[] { PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, scenario.match), scenario.baseDirPath ?? "" }
                .Where(Directory.Exists)
                .Select(SavedGame.read)
                .FirstOrDefault(copy =>
                    copy != null
                    && copy.scenario.match.id == scenario.match.id
                    && copy.scenario.currentTurn == scenario.currentTurn
                    && copy.phase == sc.phases.currentPhaseType
                    && copy.side == player.nationSide?.id
                )
            : null;

    /// A person has done something here that no copy holds yet.
    public bool hasUnsavedOrders { get; set; }

    /// What runs comes to its end, and nothing new begins.
    public bool isBeingLeft { get; private set; }

    /// Waits for the running order, then saves. Until `stay` or `leave` the war stands still.
    public async Task<SaveAnswer> saveToLeave()
    {
        isBeingLeft = true;
        var (clock, before, since) = (program.stage.clock, program.stage.clock.scale, program.stage.seconds);
        clock.scale = hurry;
        try
        {
            while (hasUnsavedOrders && !mayBeSaved && running != null && program.stage.seconds - since < longestWait)
                if (!await clock.wait(0))
                    break;
        }
        finally
        {
            clock.scale = before;
        }
        // Elsewhere the copy made at the phase's begin is the good one.
        return mayBeSaved ? await autosaves.save(onlyCurrentPhase: true) : autosaves.last;
    }

    public void stay() => isBeingLeft = false;

    public async Task untilNobodyLeaves()
    {
        while (isBeingLeft)
            await program.stage.clock.wait(0);
        sc.table.leaving.ThrowIfCancellationRequested();
    }

    /// Ends every flow. The planner cannot be broken off: it is waited for.
    public async Task leave()
    {
        abandon();
        await autosaves.writing;
        while (sc.table.isThinking || running is { IsCompleted: false })
            if (!await program.stage.clock.wait(0))
                break;
        _ = running?.Exception;
        sc.gameEndedEvent();
        scene?.close();
    }

    public void abandon() => sc.table.leave();
}
