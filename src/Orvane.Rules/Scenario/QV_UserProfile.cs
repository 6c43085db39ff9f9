namespace Orvane.Rules;

/// A player's settings and history across games. Setting one writes nothing: the program saves when it matters.
public partial class QV_UserProfile
{
    public string userName { get; set; } = "";
    public string userEmail { get; set; } = "";

    /// Slider positions from 0 to 1. The sound service takes them from here.
    public float soundVolume { get; set; } = SharedData.musicVolume / 100f;
    public float musicVolume { get; set; } = SharedData.musicVolume / 100f;
    public float ambientSndVolume { get; set; } = SharedData.musicVolume / 100f;

    /// The chosen size of the screen in words; empty for that of the window.
    public string screen { get; set; } = "";

    public string lastScenario { get; set; } = "";
    public string lastSave { get; set; } = "";
    public string lastMatchName { get; set; } = "";
    public MatchType lastMatchType { get; set; } = MatchType.Local;
    public Guid lastMatchId { get; set; }

    public QV_Match lastMatch
    {
        get => new(lastMatchId, Guid.Empty) { type = lastMatchType, name = lastMatchName };
        set => (lastMatchId, lastMatchType, lastMatchName) = (value.id, value.type, value.name);
    }

    public bool autoSave { get; set; } = true;
    public bool showTutorialsOnTop { get; set; } = true;
    public bool showTutorialCards { get; set; } = true;
    public bool showCardMessages { get; set; } = true;
    public bool enableFogOfWar { get; set; } = true;
    public bool alwaysDisplaySummary { get; set; } = true;
    public bool aiAutoPass { get; set; } = true;
    public uint aiAutoPassDelay { get; set; } = SharedData.aiAutoPassDefaultDelay;
    public DifficultyLevelType aiLevel { get; set; }
    public int lastWinningScore { get; set; } = SharedData.defaultWinningScore;
    public int multiplayerPlayingTurnDuration { get; set; } = SharedData.playingTurnDuration;
    public bool showMoveWithoutArmyAlertHints { get; set; } = true;
    public bool enableAnimations { get; set; } = true;
    public bool enableAIAnimations { get; set; } = true;
    public string lastGameVersionRun { get; set; } = "";
    public uint newGameLaunchedCount { get; set; }
    public uint newMultiplayerGameLaunchedCount { get; set; }
    public int completedScenariosCurrentVersion { get; set; }
    public bool reviewRequestedForCurrentVersion { get; set; }
    public string? pathToPBEMSavesDir { get; set; }
    public bool deletePBEMZipSavesAfterImport { get; set; } = true;
    public bool sendPBEMSavesWithUserClient { get; set; }
    public bool showDLDontLeaveAppAlert { get; set; } = true;
    public StoreSortType storeSortType { get; set; } = StoreSortType.New;
    public bool notificationConsentAsked { get; set; }

    SystemLanguage pLanguage;

    /// Setting it switches every text of the program.
    public SystemLanguage language
    {
        get => pLanguage;
        set
        {
            pLanguage = value;
            LocalizeManager.Instance.setLocale(value);
        }
    }

    readonly HashSet<GamePhaseType> pDeactivatedPhases = [];

    public bool isEnabled(GamePhaseType phase) => !pDeactivatedPhases.Contains(phase);

    public void setEnabled(GamePhaseType phase, bool state)
    {
        if (state)
            pDeactivatedPhases.Remove(phase);
        else
            pDeactivatedPhases.Add(phase);
    }

    /// Names by address; none while nobody was ever added.
    public Dictionary<string, string>? pbemOpponents { get; private set; }

    public bool hasPBEMOpponentWithEmail(string? opEmail) =>
        !string.IsNullOrEmpty(opEmail) && pbemOpponents != null && pbemOpponents.ContainsKey(opEmail);

    /// What the player calls whoever has that address.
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
