namespace Orvane.App;

/// <summary>Base class of windows that ask the player something and block everything else until there is an answer: `if (await
/// dialog.answer) ...`. The answer arrives after the window has closed. If the player has closed it without choosing, the answer is the
/// default value of its type.</summary>
abstract class Dialog<T> : ModalScreen
{
    readonly TaskCompletionSource<T?> over = new(TaskCreationOptions.RunContinuationsAsynchronously);
    T? chosen;

    public Task<T?> answer => over.Task;

    /// <summary>Called when Escape is pressed in a window that cannot be closed without an answer.</summary>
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
