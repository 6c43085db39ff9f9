namespace Orvane.Rules;

/// <summary>The root of one war: the scenario, the registries of its objects, and the table that connects the rules with the players and
/// the screen. Every war gets a new ScenarioController, so that no data of the previous war remains.</summary>
public partial class ScenarioController : CoreController
{
    /// <param name="table">Null for menus and tools, where nothing is shown and nobody decides.</param>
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

    /// <summary>The settings of the player at this device. All wars of the program share them.</summary>
    public QV_UserProfile userProfile
    {
        get => field ??= new();
        set;
    }

    /// <summary>The scenario that is being prepared or played. Null in the menus until one is chosen.</summary>
    public QV_ScenarioModel? current
    {
        get;
        set
        {
            field = value;
            value?.applySettings(settings);
        }
    }

    /// <summary>Whether tutorial cards lead the player step by step. Movement phases then wait until all units were moved. Without the
    /// cards, a tutorial is played like any other war.</summary>
    public bool isLesson => current is { tutorial: true } && userProfile.showTutorialCards;

    public string previousScenarioName { get; set; } = "";

    public int currentTurn => current?.currentTurn ?? SharedData.defaultFirstTurn;

    /// <summary>The folder from which the war's files are read, and to which they are written.</summary>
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
