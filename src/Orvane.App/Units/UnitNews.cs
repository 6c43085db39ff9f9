namespace Orvane.App;

/// <summary>Updates the lists of units on all screens, the panel of the selected stack and the info window after events of the war. The map
/// updates itself.</summary>
sealed class UnitNews(GameScene game) : IWarListener
{
    public Task show(IReadOnlyList<GameEvent> happened)
    {
        if (game.sc.table.isThinking || game.stage == null || !happened.Any(concernsUnits))
            return Task.CompletedTask;
        foreach (var screen in game.stage.screens.all)
        foreach (var list in listsIn(screen))
            list.update();
        game.hud.stack.update();
        game.hud.info.update();
        return Task.CompletedTask;
    }

    static bool concernsUnits(GameEvent happened) =>
        happened
            is UnitHit
                or UnitKilled
                or UnitPanicked
                or OrderCarriedOut
                or StackMoved
                or StackJoined
                or StackLoaded
                or StackEnteredStructure
                or StackSplit
                or RegionTaken
                or StructureTaken
                or StructureSiegeChanged
                or EffectShown
                or PhaseReady;

    // Returns all visible lists of units inside a node. The map is not searched, because it contains thousands of nodes but no such lists.
    static IEnumerable<UnitList> listsIn(Node node) =>
        !node.visible || node is Map ? []
        : node is UnitList list ? [list]
        : node.children.SelectMany(listsIn);
}
