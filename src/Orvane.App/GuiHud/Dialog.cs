namespace Orvane.App;

/// <summary>Asks the player something and keeps all else waiting: `if (await dialog.answer) ...`. The answer comes once
/// the dialog is gone, so that another one may open. Closed without a choice it answers with the type's default.</summary>
abstract class Dialog<T> : ModalScreen
{
    readonly TaskCompletionSource<T?> over = new(TaskCreationOptions.RunContinuationsAsynchronously);
    T? chosen;

    public Task<T?> answer => over.Task;

    /// <summary>What Escape does in a window that cannot be closed without an answer.</summary>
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
