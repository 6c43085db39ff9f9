namespace Orvane.Rules;

/// Decides for a player: a person, the computer or a test's script.
public interface ICommander
{
    /// Acts in a phase; the phase is over when this ends.
    Task play(QV_Phase phase);

    /// Fills in the question.
    Task answer(Question question);
}
