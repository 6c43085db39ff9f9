namespace Orvane.Rules;

/// A decision asked of a player. The commander writes the answer into it.
public abstract class Question
{
    public abstract bool isAnswered { get; }

    /// The plainest allowed answer: pass where one may, the first or a random choice where one must.
    public abstract void answerAtOnce();
}
