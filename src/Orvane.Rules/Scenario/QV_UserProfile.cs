namespace Orvane.Rules;

/// <summary>A player's settings and history across games, in the order in which his file
/// keeps them. Setting one writes nothing: the program saves when it matters.</summary>
public partial class QV_UserProfile
{
    [Setting("userName")]
    public string userName { get; set; } = "";

    [Setting("userEmail")]
    public string userEmail { get; set; } = "";

    /// <summary>Slider positions from 0 to 1. The sound service takes them from here.</summary>
    [Setting("soundVolume")]
    public float soundVolume { get; set; } = SharedData.musicVolume / 100f;

    [Setting("musicVolume")]
    public float musicVolume { get; set; } = SharedData.musicVolume / 100f;

    [Setting("ambientSndVolume")]
    public float ambientSndVolume { get; set; } = SharedData.musicVolume / 100f;

    /// <summary>Setting it switches every text of the program.</summary>
    [Setting("language")]
    public SystemLanguage language
    {
        get => pLanguage;
        set
        {
            pLanguage = value;
            LocalizeManager.Instance.setLocale(value);
        }
    }

    /// <summary>The chosen size of the screen in words; empty for that of the window.</summary>
    [Setting("screen")]
    public string screen { get; set; } = "";

    [Setting("tutorial")]
    public bool showTutorialsOnTop { get; set; } = true;

    [Setting("tutorialCards")]
    public bool showTutorialCards { get; set; } = true;

    [Setting("cardMessages")]
    public bool showCardMessages { get; set; } = true;

    [Setting("fow")]
    public bool enableFogOfWar { get; set; } = true;

    [Setting("localSummaries")]
    public bool alwaysDisplaySummary { get; set; } = true;

    [Setting("allowAIAutoPass")]
    public bool aiAutoPass { get; set; } = true;

    [Setting("aiAutoPassDelay")]
    public uint aiAutoPassDelay { get; set; } = SharedData.aiAutoPassDefaultDelay;

    [Setting("showMoveWithoutArmyAlertHints")]
    public bool showMoveWithoutArmyAlertHints { get; set; } = true;

    /// <summary>Only kept for the file: every turn is saved.</summary>
    [Setting("autoSave")]
    public bool autoSave { get; set; } = true;

    [Setting("lastScenario", isHistory = true)]
    public string lastScenario { get; set; } = "";

    [Setting("lastMatchType", isHistory = true)]
    public MatchType lastMatchType { get; set; } = MatchType.Local;

    [Setting("lastMatchName", isHistory = true)]
    public string lastMatchName { get; set; } = "";

    [Setting("lastMatchId", isHistory = true)]
    public Guid lastMatchId { get; set; }

    public QV_Match lastMatch
    {
        get => new(lastMatchId, Guid.Empty) { type = lastMatchType, name = lastMatchName };
        set => (lastMatchId, lastMatchType, lastMatchName) = (value.id, value.type, value.name);
    }

    [Setting("lastSave", isHistory = true)]
    public string lastSave { get; set; } = "";

    [Setting("lastWiningScore", isHistory = true)]
    public int lastWinningScore { get; set; } = SharedData.defaultWinningScore;

    [Setting("multiplayerPlayingTurnDuration", isHistory = true)]
    public int multiplayerPlayingTurnDuration { get; set; } = SharedData.playingTurnDuration;

    [Setting("difficultyLevel")]
    public DifficultyLevelType aiLevel { get; set; }

    [Setting("animations")]
    public bool enableAnimations { get; set; } = true;

    [Setting("aiAnimations")]
    public bool enableAIAnimations { get; set; } = true;

    /// <summary>Menus have to do with matches by e-mail. The file for developers decides until the player has.</summary>
    [Setting("pbemMode", isHistory = true)]
    public bool pbemMode { get; set; }

    [Setting("pbemSavesPath", isHistory = true)]
    public string? pathToPBEMSavesDir { get; set; }

    /// <summary>Names by address; none while nobody was ever added.</summary>
    [Setting("pbemOpponents", isHistory = true)]
    public Dictionary<string, string>? pbemOpponents { get; private set; }

    [Setting("deletePBEMZipSaves", isHistory = true)]
    public bool deletePBEMZipSavesAfterImport { get; set; } = true;

    [Setting("sendPBEMSavesWithUserClient", isHistory = true)]
    public bool sendPBEMSavesWithUserClient { get; set; }

    [Setting("showDLDLAlert")]
    public bool showDLDontLeaveAppAlert { get; set; } = true;

    [Setting("storeSortType")]
    public StoreSortType storeSortType { get; set; } = StoreSortType.New;

    [Setting("newGameLaunchedCount")]
    public uint newGameLaunchedCount { get; set; }

    [Setting("newMultiplayerGameLaunchedCount")]
    public uint newMultiplayerGameLaunchedCount { get; set; }

    [Setting("completedScenarios")]
    public int completedScenariosCurrentVersion { get; set; }

    [Setting("reviewRequested")]
    public bool reviewRequestedForCurrentVersion { get; set; }

    [Setting("lastVersion")]
    public string lastGameVersionRun { get; set; } = "";

    [Setting("osConsentAsked")]
    public bool notificationConsentAsked { get; set; }

    SystemLanguage pLanguage;
    readonly HashSet<GamePhaseType> pDeactivatedPhases = [];

    public bool isEnabled(GamePhaseType phase) => !pDeactivatedPhases.Contains(phase);

    public void setEnabled(GamePhaseType phase, bool state)
    {
        if (state)
            pDeactivatedPhases.Remove(phase);
        else
            pDeactivatedPhases.Add(phase);
    }

    public bool hasPBEMOpponentWithEmail(string? opEmail) =>
        !string.IsNullOrEmpty(opEmail) && pbemOpponents != null && pbemOpponents.ContainsKey(opEmail);

    /// <summary>What the player calls whoever has that address.</summary>
    public string nameOf(string address) => pbemOpponents?.GetValueOrDefault(address) is { Length: > 0 } name ? name : address;

    public bool addPBEMOpponent(string? opEmail, string opName) =>
        MailAddresses.isValidEmail(opEmail) && (pbemOpponents ??= []).TryAdd(opEmail, opName);

    public void changePBEMOpponentName(string opEmail, string? opName)
    {
        if (opName != null && hasPBEMOpponentWithEmail(opEmail))
            pbemOpponents![opEmail] = opName;
    }

    public bool deletePBEMOpponent(string? opEmail) => !string.IsNullOrEmpty(opEmail) && pbemOpponents?.Remove(opEmail) == true;
}
