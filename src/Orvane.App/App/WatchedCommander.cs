namespace Orvane.App;

/// <summary>The computer plays. Where the phase opened a screen, whoever watches here decides when he has seen enough.</summary>
sealed class WatchedCommander(War war, ICommander computer) : ICommander
{
    public async Task play(QV_Phase phase)
    {
        await computer.play(phase);
        if (war.scene?.phaseScreen != null)
            await war.passed;
    }

    public Task answer(Question question) => computer.answer(question);
}
