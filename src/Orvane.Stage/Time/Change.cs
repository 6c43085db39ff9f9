namespace Orvane.Stage;

/// <summary>An animation that changes one property of an object, for example the position of a node. It stops an older animation of the
/// same property.</summary>
sealed class Change<T>(object? owner, string? what, float seconds, Ease ease, Func<T> start, Action<T, float> set) : Tween, IChange
{
    readonly int life = (owner as Node)?.life ?? 0;
    T from = default!;
    bool begun,
        ended;

    public override float pass => seconds;
    public string? changes => what;
    internal override bool? lives =>
        ended ? false
        : owner is Node node ? node.life == life
        : owner == null ? null
        : true;
    protected override bool hasBegun => begun;
    bool IChange.isRunning => begun;

    internal override void endWith(object gone) => ended |= ReferenceEquals(gone, owner);

    protected override void show(float time)
    {
        if (lives == false)
            return;
        if (!begun)
        {
            begun = true;
            if (what != null && owner is Node node)
                node.takeOver(this);
            from = start();
        }
        set(from, ease.at(seconds <= 0 ? 1 : time / seconds));
    }
}

interface IChange
{
    string? changes { get; }
    bool isRunning { get; }
}
