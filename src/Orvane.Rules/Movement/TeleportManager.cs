namespace Orvane.Rules;

/// <summary>Moves units that are on the map already straight to a destination.</summary>
public partial class TeleportManager(ScenarioController sc)
{
    readonly ScenarioController sc = sc;

    /// <summary>Carries out one order, asking for units and destination through <see cref="CardPlay.answerRequests"/> where it leaves a choice.</summary>
    public Task run(Reinforcement order) => throw new NotImplementedException();
}
