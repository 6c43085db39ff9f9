namespace Orvane.Rules;

/// <summary>A decision asked of a player. The commander writes the answer into it.</summary>
public abstract class Question
{
    public abstract bool isAnswered { get; }

    /// <summary>The plainest allowed answer: pass where one may, the first or a random choice where one must.</summary>
    public abstract void answerAtOnce();
}
