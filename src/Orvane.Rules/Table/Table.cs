namespace Orvane.Rules;

/// <summary>Connects the rules with the audience, which shows events, and with the commanders, which decide for the players. The rules wait
/// for them only through this class, so that leaving the game ends every wait.</summary>
public sealed class Table(IAudience audience, Func<QV_Player, ICommander> commanderOf)
{
    readonly CancellationTokenSource left = new();
    List<GameEvent> told = [];

    public CancellationToken leaving => left.Token;

    /// <summary>Runs the planning of computer players. By default on the calling thread; the window sets another
    /// thread, so that it stays responsive.</summary>
    public Func<Action, Task> worker { get; init; } =
        work =>
        {
            work();
            return Task.CompletedTask;
        };

    /// <summary>Reports an event, which the next call of `show` passes to the audience. Never waits, so any rule may call it.</summary>
    public void tell(GameEvent happened) => told.Add(happened);

    /// <summary>Waits until the audience has shown all events reported so far.</summary>
    public Task show()
    {
        leaving.ThrowIfCancellationRequested();
        if (told.Count == 0)
            return Task.CompletedTask;
        var happened = told;
        told = [];
        return untilLeft(audience.show(happened));
    }

    public Task show(GameEvent happened)
    {
        tell(happened);
        return show();
    }

    /// <summary>Lets a player act in a phase, and waits until the phase is passed.</summary>
    public Task play(QV_Phase phase, QV_Player player)
    {
        leaving.ThrowIfCancellationRequested();
        return untilLeft(commanderOf(player).play(phase));
    }

    /// <summary>Lets a player answer a question. First shows all events, so that the player knows the current situation.</summary>
    public async Task answer(Question question, QV_Player player)
    {
        await show();
        await untilLeft(commanderOf(player).answer(question));
        if (!question.isAnswered)
            throw new InvalidOperationException($"{player.name} left a question open: {question}");
    }

    /// <summary>Runs the planning of a computer player. If the game is left meanwhile, the program first waits until the planning has
    /// ended, because the planning works on the model.</summary>
    public async Task think(Action<CancellationToken> plan)
    {
        isThinking = true;
        try
        {
            await worker(() => plan(leaving));
        }
        finally
        {
            isThinking = false;
        }
        leaving.ThrowIfCancellationRequested();
    }

    /// <summary>Whether a computer player is planning, perhaps on another thread. Meanwhile nothing else may read or change the
    /// model, and the war cannot be saved.</summary>
    public bool isThinking { get; private set; }

    public void leave() => left.Cancel();

    Task untilLeft(Task wait) =>
        leaving.IsCancellationRequested ? Task.FromCanceled(leaving)
        : wait.IsCompletedSuccessfully ? wait
        : wait.WaitAsync(leaving);
}
