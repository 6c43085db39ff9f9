using System.Threading.Channels;

namespace Orvane.App;

/// <summary>People at this device decide, through what the screen offers. What has no screen, the computer decides for them.</summary>
sealed class PersonCommander(ScenarioController sc, War war, QV_Player player, ICommander standIn) : ICommander
{
    Channel<Func<Task>>? orders;

    /// <summary>The phase is open and no order is being carried out.</summary>
    public bool isWaiting { get; private set; }

    /// <summary>A card is to be chosen, or what it does.</summary>
    public bool isAtCards { get; private set; }

    public bool isPlaying => orders != null;

    /// <summary>One of his orders is being carried out.</summary>
    public bool isAtWork { get; private set; }

    public bool order(Func<Task> wish) => orders?.Writer.TryWrite(wish) ?? false;

    // One order after the other, inside the phase: passing waits for the last one, and a failure surfaces here.
    public async Task play(QV_Phase phase)
    {
        if (!war.isPlayedByHand(phase))
        {
            await standIn.play(phase);
            return;
        }
        var given = orders = Channel.CreateUnbounded<Func<Task>>();
        phase.onAutoPass = war.pass;
        closeWhenPassed(given).unawaited();
        try
        {
            while (await next(given))
                if (given.Reader.TryRead(out var wish))
                {
                    war.hasUnsavedOrders = isAtWork = true;
                    await wish();
                    isAtWork = false;
                }
            war.hasUnsavedOrders = true;
        }
        finally
        {
            orders = null;
            isAtWork = false;
        }
    }

    async Task closeWhenPassed(Channel<Func<Task>> given)
    {
        await war.passed;
        given.Writer.TryComplete();
    }

    async Task<bool> next(Channel<Func<Task>> given)
    {
        isWaiting = true;
        try
        {
            bool hasMore = await given.Reader.WaitToReadAsync(sc.table.leaving);
            await war.untilNobodyLeaves();
            return hasMore;
        }
        finally
        {
            isWaiting = false;
        }
    }

    public async Task answer(Question question)
    {
        isAtCards = question is CardToPlay or CardsQuestion or CardsToOrder or UserSelectionRequest;
        try
        {
            // In somebody else's turn the cards of this player are not for all eyes, and nobody else chooses for him.
            if (war.scene != null && isAtCards)
                await war.scene.seats.give(player, isAsked: true);
            else
                war.scene?.seats.call(player);
            if (war.scene?.ask(question) is { } asked)
            {
                war.isAsking = true;
                await asked;
                war.isAsking = false;
                await war.untilNobodyLeaves();
                war.hasUnsavedOrders |= !sc.phases.isInFight && question is not CardToPlay { card: null };
            }
        }
        finally
        {
            isAtCards = false;
        }
        if (!question.isAnswered)
            await standIn.answer(question);
        if (war.scene != null)
            await war.scene.seats.giveBack();
    }
}
