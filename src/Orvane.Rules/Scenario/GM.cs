namespace Orvane.Rules;

/// <summary>Answers from the running game. The application seats one for the whole program; each test seats its own, and the
/// flows it starts carry that game with them, so that many games run side by side.</summary>
public static partial class GM
{
    static ScenarioController? ofTheProgram;

    // Reading an AsyncLocal is slow and rules ask all the time; its change handler keeps a copy for the thread.
    [ThreadStatic]
    static ScenarioController? ofThisThread;
    static readonly AsyncLocal<ScenarioController?> ofThisFlow = new(change => ofThisThread = change.CurrentValue);

    public static ScenarioController scenarioController =>
        ofThisThread ?? ofTheProgram ?? throw new InvalidOperationException("No game is seated.");

    public static bool isSeated => (ofThisThread ?? ofTheProgram) != null;

    /// <summary>Makes this the game of the calling flow and of everything it starts.</summary>
    public static void seat(ScenarioController? game) => ofThisFlow.Value = game;

    /// <summary>Makes this the game of the whole program.</summary>
    public static void seatForProgram(ScenarioController? game) => ofTheProgram = game;
}
