namespace Orvane.Rules;

/// <summary>Decides for a player: a person, the computer or a test's script.</summary>
public interface ICommander
{
    /// <summary>Acts in a phase; the phase is over when this ends.</summary>
    Task play(QV_Phase phase);

    /// <summary>Fills in the question.</summary>
    Task answer(Question question);
}
