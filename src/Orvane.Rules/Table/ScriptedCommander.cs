namespace Orvane.Rules;

/// <summary>Plays and answers with functions that a test sets. Without such a function, phases are passed and questions get their simplest
/// answer.</summary>
public sealed class ScriptedCommander : PassingCommander
{
    public Func<QV_Phase, Task>? playing { get; init; }

    /// <summary>Answers a question, and returns whether it did. If not, the question gets its simplest answer.</summary>
    public Func<Question, bool>? answering { get; init; }

    public override Task play(QV_Phase phase) => playing?.Invoke(phase) ?? base.play(phase);

    public override Task answer(Question question) => answering?.Invoke(question) == true ? Task.CompletedTask : base.answer(question);
}
