namespace Orvane.Rules;

/// <summary>Gives access to the running war. The program sets one war for all of its code. Each test sets its own war, which is also used
/// by the tasks that the test starts, so that many wars can run side by side.</summary>
public static partial class GM
{
    static ScenarioController? ofTheProgram;

    // Reading an AsyncLocal is slow, and rules need the war all the time. So its change handler keeps a copy for each thread.
    [ThreadStatic]
    static ScenarioController? ofThisThread;
    static readonly AsyncLocal<ScenarioController?> ofThisFlow = new(change => ofThisThread = change.CurrentValue);

    public static ScenarioController scenarioController =>
        ofThisThread ?? ofTheProgram ?? throw new InvalidOperationException("No game is seated.");

    public static bool isSeated => (ofThisThread ?? ofTheProgram) != null;

    /// <summary>Makes this the war of the calling code and of everything that it starts.</summary>
    public static void seat(ScenarioController? game) => ofThisFlow.Value = game;

    /// <summary>Makes this the war of the whole program.</summary>
    public static void seatForProgram(ScenarioController? game) => ofTheProgram = game;
}
