namespace Orvane.Rules;

public sealed partial class CardPlay
{
    /// <summary>Handles the requests one after the other: each is answered by the side that has to choose.</summary>
    public async Task answerRequests(IReadOnlyList<UserSelectionRequest> requests)
    {
        IList? previousSelection = null;
        foreach (var request in requests)
        {
            if (request.filterWithPrevSelection)
                request.filterSelectableUnits(previousSelection);
            await answer(request);
            if (request.hasEnoughItems)
                previousSelection = request.getSelection();
        }
    }

    async Task answer(UserSelectionRequest request)
    {
        // During battles and sieges players cannot choose on the map, so the choice is random.
        if (sc.phases.currentPhaseType is GamePhaseType.Battle or GamePhaseType.Siege)
            request.selectRandomItems(request.maxSelectedItems);
        else if (request.minSelectedItems >= request.numSelectable)
            request.selectAllItems();
        else if (chooserOf(request) is not { } player || request.type is SelectionRequestType.EngagedUnits or SelectionRequestType.Cards)
        {
            Debugger.LogWarning($"Nobody can be asked for {request}: chance answers.");
            request.selectRandomItems(request.maxSelectedItems);
        }
        else
        {
            await table.answer(request, player);
            if (isComputerPlayed(player))
                await table.show(new ChoiceMade(request, player));
        }
    }

    QV_Player? chooserOf(UserSelectionRequest request) => sc.players.with(request.selectingSide) ?? sc.players.current;
}
