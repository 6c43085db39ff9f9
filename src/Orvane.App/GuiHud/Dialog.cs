namespace Orvane.App;

/// Asks the player something and keeps all else waiting: `if (await dialog.answer) ...`. The answer comes once the dialog is gone, so that
/// another one may open. Closed without a choice it answers with the type's default.
abstract class Dialog<T> : ModalScreen
{
    readonly TaskCompletionSource<T?> over = new(TaskCreationOptions.RunContinuationsAsynchronously);
    T? chosen;

    public Task<T?> answer => over.Task;

    protected void choose(T? choice)
    {
        if (!isOpen)
            return;
        chosen = choice;
        close();
    }

    protected override void closed() => over.TrySetResult(chosen);
}
