namespace Orvane.App;

/// <summary>Updates everything that shows units outside the map: open lists, the selected stack and the info window.</summary>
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

    // The map is left out, because it has thousands of nodes but no lists.
    static IEnumerable<UnitList> listsIn(Node node) =>
        !node.visible || node is Map ? []
        : node is UnitList list ? [list]
        : node.children.SelectMany(listsIn);
}
