namespace Orvane.Rules;

/// <summary>Decides for a player: a human player on the screen, the computer's planner, or the script of a test.</summary>
public interface ICommander
{
    /// <summary>Gives the player's orders in a phase. The phase is over when the task ends.</summary>
    Task play(QV_Phase phase);

    /// <summary>Writes the answer into the question.</summary>
    Task answer(Question question);
}
