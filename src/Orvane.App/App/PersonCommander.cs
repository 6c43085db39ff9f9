using System.Threading.Channels;

namespace Orvane.App;

/// <summary>Lets a person at this device make the decisions of a player. If there is no screen for a decision, the computer makes
/// it.</summary>
sealed class PersonCommander(ScenarioController sc, War war, QV_Player player, ICommander standIn) : ICommander
{
    Channel<Func<Task>>? orders;

    /// <summary>Whether the current phase is waiting for an order of the player.</summary>
    public bool isWaiting { get; private set; }

    /// <summary>Whether the player is choosing a card, or its targets.</summary>
    public bool isAtCards { get; private set; }

    public bool isPlaying => orders != null;

    /// <summary>Whether an order of the player is being carried out.</summary>
    public bool isAtWork { get; private set; }

    public bool order(Func<Task> wish) => orders?.Writer.TryWrite(wish) ?? false;

    // Plays a phase by carrying out the player's orders one after the other. The phase ends only after the last order, and an error in an
    // order is thrown here.
    public async Task play(QV_Phase phase)
    {
        if (!war.isPlayedByHand(phase))
        {
            await standIn.play(phase);
            return;
        }
        var given = orders = Channel.CreateUnbounded<Func<Task>>();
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
            // If the player leaves the war, orders that were given before are still carried out, because the save must contain them.
            if (!hasMore || !war.hasUnsavedOrders)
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
            // Cards are secret. If people share the screen, the player who is asked about cards must take the seat first.
            if (war.scene != null && isAtCards)
            {
                war.isAsking = true;
                await war.scene.seats.give(player, isAsked: true);
                war.isAsking = false;
                // If the war was left meanwhile, the cards must not be shown over the next screen.
                sc.table.leaving.ThrowIfCancellationRequested();
            }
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
