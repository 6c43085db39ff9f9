namespace Orvane.Rules;

/// <summary>The root of one game: the scenario being played, the registries of its objects, and the table at which the rules meet
/// whoever watches and decides. Whoever begins a game makes a new one, so nothing of the last game stays.</summary>
public partial class ScenarioController : CoreController
{
    /// <param name="table">None for menus and tools, where nobody watches and nothing is decided.</param>
    public ScenarioController(Table? table = null) =>
        this.table = table
            ?? new Table(new EmptyHall(), player =>
                throw new InvalidOperationException($"Nobody decides for {player.name}: this game was made without a table.")
            );

    public Table table { get; }

    public PhaseController phases { get; private set; } = new();
    public UnitController units { get; private set; } = new();
    public NationSideController nationSides { get; private set; } = new();
    public PlayerController players { get; private set; } = new();
    public QV_RegionController regions { get; private set; } = new();
    public CardController cards { get; private set; } = new();
    public TerrainController terrains { get; private set; } = new();
    public StructureController structures { get; private set; } = new();
    public TheaterController theaters { get; private set; } = new();
    public RegionConnectionController regionsConnections { get; private set; } = new();
    public StatisticManager statistics { get; private set; } = new();
    public OrderAI moveOrders { get; private set; } = new();

    /// <summary>The person at this device. One profile serves every game of the program.</summary>
    public QV_UserProfile userProfile
    {
        get => field ??= new();
        set;
    }

    /// <summary>The scenario being prepared or played; none in the menus until one is chosen.</summary>
    public QV_ScenarioModel? current
    {
        get;
        set
        {
            field = value;
            value?.applySettings(settings);
        }
    }

    /// <summary>Cards of orders lead the player step by step, so the turn waits for all of them. Whoever has switched them off plays this war
    /// like any other.</summary>
    public bool isLesson => current is { tutorial: true } && userProfile.showTutorialCards;

    public string previousScenarioName { get; set; } = "";

    public int currentTurn => current?.currentTurn ?? SharedData.defaultFirstTurn;

    /// <summary>The folder that the game's files are read from and written to.</summary>
    public string scenarioBaseDirPath
    {
        get => current?.baseDirPath ?? "";
        set
        {
            if (current != null && value != "")
                current.baseDirPath = value;
        }
    }

    void forgetGame()
    {
        phases = new();
        units = new();
        regions = new();
        cards = new();
        terrains = new();
        structures = new();
        regionsConnections = new();
        theaters = new();
        statistics = new();
        moveOrders = new();
    }

    public void setPhase(GamePhaseType phase) => phases.setPhase(phase);

    public void nextTurn() => current?.nextTurn();

    public void gameSceneLoadedEvent() => players.gameSceneLoadedEvent();

    public void gameEndedEvent() => players.gameEndedEvent();

    public string log() => current?.log() ?? "";
}
