namespace Orvane.Rules;

public partial class ZUN_PhaseReinforcement
{
    public override async Task execute(ScenarioController sc)
    {
        var cardPlay = new CardPlay(sc);
        foreach (var effect in due.revivals)
        {
            appliedEffects.Add(effect.id);
            await cardPlay.applySingleEffect(effect);
            if (effect.reinforcement is { } prepared) due.arrivals.Add(new Reinforcement(prepared));
        }

        foreach (var arrival in due.arrivals) await place(sc, arrival);

        foreach (var effect in due.healings)
        {
            appliedEffects.Add(effect.id);
            await cardPlay.applySingleEffect(effect);
        }
        await base.execute(sc);
    }

    static async Task<bool> choose(ScenarioController sc, UserSelectionRequest? request)
    {
        if (request is null) return true;
        await sc.table.answer(request, sc.players.current!);
        return request.hasEnoughItems;
    }

    // A choice of units comes first: it decides which destinations are suitable.
    async Task place(ScenarioController sc, Reinforcement arrival)
    {
        arrival.cardEffect?.unlockActivationTest();
        arrival.clearRequests();
        if (arrival.teleport || !arrival.canBeApplied(sc, true, 0) || !await choose(sc, arrival.getUnitRequest())) return;
        if (!await choose(sc, arrival.getDestinationRequest(sc.regions))) return;

        foreach (var result in new ReinforcementPlacement(sc, arrival).place())
        {
            if (!result.isSuccess && result.rejectedUnits is not { isEmpty: false }) continue;
            results.Add(result);
            sc.table.tell(new ReinforcementArrived(result, arrival.card));
        }
        await sc.table.show();
    }
}
