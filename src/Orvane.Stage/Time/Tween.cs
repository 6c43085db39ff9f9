using System.Runtime.CompilerServices;

namespace Orvane.Stage;

/// <summary>An animation: it changes something step by step over some time. It begins in the next frame, or when its turn comes in a
/// sequence. Code can wait for its end with `await`.</summary>
public abstract class Tween
{
    Tween? whole;
    Action? afterwards;
    TaskCompletionSource<bool>? waiting;
    double elapsed;
    float delay;
    int times = 1,
        lastRound;
    bool thereAndBack,
        passed;

    /// <summary>How long the animation takes if it is played once, in seconds. The delay at its start is not included.</summary>
    public abstract float pass { get; }

    public float length => delay + (times < 0 ? float.PositiveInfinity : pass * times);

    /// <summary>Whether the animation has ended or was stopped.</summary>
    public bool isOver { get; private set; }

    internal Tween outermost => whole?.outermost ?? this;
    internal bool isPart => whole != null;

    public static Tween sequence(params Tween[] parts) => new Sequence(parts);

    public static Tween together(params Tween[] parts) => new Together(parts);

    public static Tween pause(float seconds) => new Together([]).after(seconds);

    public static Tween call(Action action) => new Together([]).then(action);

    /// <summary>Returns an animation that changes a number and passes it to `set`. It ends when its owner disappears. Play it with
    /// `clock.play`, or make it a part of a sequence.</summary>
    public static Tween number(float from, float to, float seconds, Action<float> set, Ease ease = Ease.CubicOut, object? owner = null) =>
        new Change<float>(owner, null, seconds, ease, () => from, (start, part) => set(start + (to - start) * part));

    public Tween after(float seconds)
    {
        delay += seconds;
        return this;
    }

    /// <summary>Repeats the animation this many times. Without a number, it is repeated for ever.</summary>
    public Tween loop(int times = -1)
    {
        this.times = times;
        return this;
    }

    /// <summary>Plays the animation forwards, then backwards, and so on. Each direction counts as one repetition.</summary>
    public Tween backAndForth(int passes = -1)
    {
        thereAndBack = true;
        return loop(passes);
    }

    /// <summary>Calls this action when the animation has ended. It is not called if the animation is stopped earlier.</summary>
    public Tween then(Action action)
    {
        afterwards += action;
        return this;
    }

    /// <summary>Stops the animation. What it has changed stays as it is at this moment.</summary>
    public void stop() => over(false);

    /// <summary>Shows the last state of the animation at once and ends it. If it is repeated for ever, this is the last state of the
    /// current repetition.</summary>
    public void finish()
    {
        if (isOver)
            return;
        if (float.IsPositiveInfinity(length))
            times = Math.Max(1, (int)Math.Ceiling((elapsed - delay) / Math.Max(pass, .0001f)));
        seek(length);
        over(true);
    }

    /// <summary>Makes it possible to wait for the end of the animation with `await`. The result is false if it was stopped or if its owner
    /// has disappeared.</summary>
    public TaskAwaiter<bool> GetAwaiter()
    {
        waiting ??= new(TaskCreationOptions.RunContinuationsAsynchronously);
        if (isOver)
            waiting.TrySetResult(passed);
        return waiting.Task.GetAwaiter();
    }

    internal void advance(float step)
    {
        if (isOver)
            return;
        if (lives == false)
        {
            over(false);
            return;
        }
        elapsed += step;
        seek(elapsed);
        if (elapsed >= length)
            over(true);
    }

    void showRound(int round, float within) => show(thereAndBack && round % 2 == 1 ? pass - within : within);

    internal void seek(double time)
    {
        if (isOver)
            return;
        double running = time - delay;
        if (running < 0)
        {
            if (hasBegun)
                show(0);
            lastRound = 0;
            passed = false;
            return;
        }
        bool atEnd = time >= length;
        if (atEnd && passed)
            return;
        int round =
            pass <= 0 ? 0
            : atEnd ? times - 1
            : (int)(running / pass);
        float within = atEnd ? pass : (float)(running - round * (double)pass);
        // If a repetition has ended between two frames, its last state is shown before the next repetition begins.
        for (; lastRound < round; lastRound++)
            showRound(lastRound, pass);
        lastRound = round;
        showRound(round, within);
        if (atEnd && !passed)
        {
            passed = true;
            waiting?.TrySetResult(true);
            afterwards?.Invoke();
        }
        else if (!atEnd)
            passed = false;
    }

    /// <summary>Whether the owner of the animation still exists. Null if it has no owner.</summary>
    internal abstract bool? lives { get; }

    internal abstract void endWith(object owner);
    protected abstract bool hasBegun { get; }

    /// <summary>Shows the state of the animation after this many seconds. The time can also go backwards, when the animation is played in
    /// reverse.</summary>
    protected abstract void show(float seconds);

    protected virtual void over(bool ended)
    {
        if (isOver)
            return;
        isOver = true;
        passed = ended;
        waiting?.TrySetResult(ended);
    }

    /// <summary>Several animations that are played as one. The group ends early if the owners of all its animations have
    /// disappeared.</summary>
    abstract class Group : Tween
    {
        protected readonly Tween[] parts;
        protected bool begun;

        protected Group(Tween[] parts)
        {
            this.parts = parts;
            foreach (var part in parts)
                part.whole = this;
        }

        protected override bool hasBegun => begun;

        internal override bool? lives
        {
            get
            {
                bool? answer = null;
                foreach (var part in parts)
                {
                    if (part.lives == true)
                        return true;
                    answer ??= part.lives;
                }
                return answer;
            }
        }

        internal override void endWith(object owner)
        {
            foreach (var part in parts)
                part.endWith(owner);
        }

        protected override void over(bool ended)
        {
            base.over(ended);
            foreach (var part in parts)
                part.over(ended);
        }
    }

    sealed class Sequence(Tween[] parts) : Group(parts)
    {
        public override float pass
        {
            get
            {
                float sum = 0;
                foreach (var part in parts)
                    sum += part.length;
                return sum;
            }
        }

        protected override void show(float seconds)
        {
            begun = true;
            float start = pass;
            // When a sequence is repeated, the changes of its later parts are undone first. So its first part begins with the same state as
            // before.
            if (!float.IsPositiveInfinity(start))
                for (int i = parts.Length - 1; i >= 0; i--)
                {
                    start -= parts[i].length;
                    if (start > seconds)
                        parts[i].seek(-1);
                }
            start = 0;
            foreach (var part in parts)
            {
                if (start > seconds)
                    break;
                part.seek(Math.Min(seconds - start, part.length));
                start += part.length;
            }
        }
    }

    sealed class Together(Tween[] parts) : Group(parts)
    {
        public override float pass
        {
            get
            {
                float longest = 0;
                foreach (var part in parts)
                    longest = MathF.Max(longest, part.length);
                return longest;
            }
        }

        protected override void show(float seconds)
        {
            begun = true;
            foreach (var part in parts)
                part.seek(Math.Min(seconds, part.length));
        }
    }
}
