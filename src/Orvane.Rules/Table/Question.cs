namespace Orvane.Rules;

/// <summary>A decision asked of a player. The commander writes the answer into it.</summary>
public abstract class Question
{
    public abstract bool isAnswered { get; }
}
