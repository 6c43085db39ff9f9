namespace Orvane.Rules;

/// <summary>Plays a war phase by phase until it is decided. One plain loop: nothing calls the next phase from inside the last.</summary>
public partial class TurnLoop(ScenarioController sc)
{
    readonly ScenarioController sc = sc;

    /// <summary>Stops the war between two phases, for a turn that is sent away by e-mail.</summary>
    public bool stopBeforeNext { get; set; }

    public Task run() => throw new NotImplementedException(sc.ToString());

    /// <summary>Ends the current phase and moves to the next one without starting it.</summary>
    public void goToNextPhase() => throw new NotImplementedException();
}
