namespace Orvane.Rules;

/// <summary>Plays and answers by script; what the script leaves open is passed or answered at once.</summary>
public sealed class ScriptedCommander : PassingCommander
{
    public Func<QV_Phase, Task>? playing { get; init; }

    /// <summary>True when the script has answered the question.</summary>
    public Func<Question, bool>? answering { get; init; }

    public override Task play(QV_Phase phase) => playing?.Invoke(phase) ?? base.play(phase);

    public override Task answer(Question question) => answering?.Invoke(question) == true ? Task.CompletedTask : base.answer(question);
}
