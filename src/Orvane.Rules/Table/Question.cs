namespace Orvane.Rules;

/// <summary>A decision that a player has to make. The commander writes the answer into it.</summary>
public abstract class Question
{
    public abstract bool isAnswered { get; }

    /// <summary>Gives the simplest allowed answer: passes if that is allowed, otherwise takes the first choice or a random one.</summary>
    public abstract void answerAtOnce();
}
