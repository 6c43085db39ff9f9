namespace Orvane.Rules;

/// <summary>One scenario and the state of the war that is played with it: dates and turns, the order of sides, special rules, the tension
/// index, the victory conditions and the outcome.</summary>
public partial class QV_ScenarioModel : QV_CoreModel
{
    public QV_ScenarioModel(string name)
    {
        this.name = name;
        drawSeeds();
    }

    /// <summary>Creates a scenario with its start year. With `storeStub`, the object only represents a scenario in the store that is not
    /// installed.</summary>
    public QV_ScenarioModel(string name, bool storeStub, int year)
        : this(name)
    {
        isStoreStub = storeStub;
        startDate.setYear(year);
    }

    public string? longName { get; set; }
    public string shortDescription { get; set; } = "";
    public string longDescription { get; set; } = "";
    public string backgroundMap { get; set; } = "";
    public string loadingScreen { get; set; } = "";
    public bool tutorial { get; set; }
    public bool isStoreStub { get; set; }
    public int versionNumber { get; set; } = 1;
    public string saveSystemVersion { get; set; } = SharedData.saveSystemVersion;

    /// <summary>The folder from which the record was last read: that of the scenario or of a save.</summary>
    public string? baseDirPath { get; set; }

    /// <summary>The scenario's own folder, even when `baseDirPath` is that of a save.</summary>
    public string? scenarioDirPath { get; set; }

    public int mapWidth { get; set; } = 6000;
    public int mapHeight { get; set; } = 3200;

    public HistoricalDate startDate { get; set; } = new();
    public HistoricalDate endDate { get; set; } = new();
    public HistoricalDate currentDate { get; set; } = new();
    public int currentTurn { get; set; } = SharedData.defaultFirstTurn;
    public int lastTurn { get; set; } = SharedData.defaultTurnCountMax;
    public int firstTurn { get; set; } = SharedData.defaultFirstTurn;
    public int turnTimeUnitNumber { get; set; } = 1;
    public DateType turnTimeUnit { get; set; } = DateType.Year;

    public bool usesTensionIndex { get; set; }
    public int initialTensionIndex { get; set; }
    public int tensionIndex { get; set; }
    public string tensionIndexName { get; set; } = "";

    public int turnsSurvivedWithoutSupply { get; set; } = 1;
    public int normalCardDrawnPerTurn { get; set; } = 1;
    public bool allowExtraCardsAfterPurchase { get; set; } = true;

    public bool sRule_blockadeStopsSupply { get; set; } = true;
    public bool sRule_siegeNeedsBlockade { get; set; }
    public bool sRule_noLeaderLossPhase { get; set; }

    /// <summary>Whether a beaten defender first retreats into the fortress of the region, before it looks for another way out.</summary>
    public bool sRule_retreatPriorToFortress { get; set; }

    public bool sRule_navalBattleTwoRounds { get; set; }

    public TimeSpan playedTime { get; set; }
    public DateTime lastDatePlayed { get; set; }
    public DateTime beginPlayTime { get; set; } = Clock.now;
    public DateTime inGameTime { get; set; } = Clock.now;
    public QV_Match match { get; set; } = new();

    public bool localMusicAddedToDefault { get; set; }
    public List<string>? ambientLandBattleSounds { get; set; }
    public List<string>? ambientAirBattleSounds { get; set; }
    public List<string>? ambientNavalBattleSounds { get; set; }
    public List<string>? ambientSiegeBattleSounds { get; set; }

    /// <summary>The seed of the current player's turn. The one with which the war began is `initialRandomSeed`.</summary>
    public int currentRandomSeed { get; set; }
    public int initialRandomSeed { get; set; }

    /// <summary>How many random numbers had been taken since the generator was last seeded, at the time when the war was saved.</summary>
    public long randomDraws { get; set; }

    /// <summary>The seed for the ids of new objects. `idDraws` is how many values had been drawn when the war was saved.</summary>
    public int idSeed { get; set; }
    public long idDraws { get; set; }

    Dictionary<uint, ScenarioEraType>? eraYears;

    // These seeds are replaced when a war starts. They come from the random generator for the screens, because scenarios are also read only
    // to show them in a list, and this must not use random numbers of the running war.
    void drawSeeds() => currentRandomSeed = initialRandomSeed = SystemUtil.looks.Next(int.MinValue, int.MaxValue);
}
