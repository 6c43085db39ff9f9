namespace Orvane.Rules;

/// <summary>Passes every phase and gives every question its simplest answer.</summary>
public class PassingCommander : ICommander
{
    public virtual Task play(QV_Phase phase) => Task.CompletedTask;

    public virtual Task answer(Question question)
    {
        question.answerAtOnce();
        return Task.CompletedTask;
    }
}
