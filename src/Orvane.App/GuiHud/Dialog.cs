namespace Orvane.App;

/// <summary>Asks the player something, and blocks everything else until there is an answer: `if (await dialog.answer) ...`. The answer
/// arrives after the dialog has closed, so that another one can open. If the player chose nothing, it is the type's default.</summary>
abstract class Dialog<T> : ModalScreen
{
    readonly TaskCompletionSource<T?> over = new(TaskCreationOptions.RunContinuationsAsynchronously);
    T? chosen;

    public Task<T?> answer => over.Task;

    /// <summary>Called on Escape, for dialogs that cannot be closed without an answer.</summary>
    public Action? escaped { get; set; }

    protected void choose(T? choice)
    {
        if (!isOpen)
            return;
        chosen = choice;
        close();
    }

    protected override void closed() => over.TrySetResult(chosen);

    protected override bool onKey(KeyPress press)
    {
        if (escaped == null || press is not { key: Keys.Escape, isPlain: true, repeated: false })
            return base.onKey(press);
        escaped();
        return true;
    }
}
