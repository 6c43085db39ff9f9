namespace Orvane.App;

/// <summary>Lets the computer play the phase. If the phase has opened a screen, it ends
/// only when the person who watches closes that screen.</summary>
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
