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
            if (effect.reinforcement is { } prepared)
                due.arrivals.AddRange(prepared.copy().splitByDomain());
        }

        foreach (var arrival in due.arrivals)
        {
            arriving = arrival;
            try
            {
                await place(sc, arrival);
            }
            finally
            {
                arriving = null;
            }
        }

        foreach (var effect in due.healings)
        {
            appliedEffects.Add(effect.id);
            await cardPlay.applySingleEffect(effect);
        }
        isDone = true;
        // If no units arrived or were refused, there is nothing to show.
        if (results.Count == 0)
            return;
        await sc.table.show(new ReinforcementsPlaced());
        await base.execute(sc);
    }

    async Task place(ScenarioController sc, Reinforcement arrival)
    {
        arrival.cardEffect?.unlockActivationTest();
        arrival.clearRequests();
        if (arrival.teleport || !arrival.canBeApplied(sc, true, 0))
            return;
        if (arrival.getUnitRequest() is { } units)
        {
            await sc.table.answer(units, sc.players.current!);
            if (!arrival.canBeApplied(sc, true, 0))
                return; // the chosen units may have no possible destination
        }
        if (arrival.getDestinationRequest(sc.regions) is { } destination)
            await sc.table.answer(destination, sc.players.current!);

        foreach (var result in new ReinforcementPlacement(sc, arrival).place())
        {
            if (!result.isSuccess && result.rejectedUnits is not { isEmpty: false })
                continue;
            results.Add(new(result, arrival.card));
            sc.table.tell(results[^1]);
        }
        await sc.table.show();
    }
}
