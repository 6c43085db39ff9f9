namespace Orvane.Rules;

/// <summary>The player's settings and history across wars, in the order of their file. Changing a property does not write the file: only
/// `save` and `prepareSave` do.</summary>
public partial class QV_UserProfile
{
    [Setting("userName")]
    public string userName { get; set; } = "";

    [Setting("userEmail")]
    public string userEmail { get; set; } = "";

    /// <summary>The positions of the volume sliders, from 0 to 1. The sound service reads them here.</summary>
    [Setting("soundVolume")]
    public float soundVolume { get; set; } = SharedData.musicVolume / 100f;

    [Setting("musicVolume")]
    public float musicVolume { get; set; } = SharedData.musicVolume / 100f;

    [Setting("ambientSndVolume")]
    public float ambientSndVolume { get; set; } = SharedData.musicVolume / 100f;

    /// <summary>The language of the program. Setting it changes all texts at once.</summary>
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

    /// <summary>The chosen screen size as a text. Empty when the player has not chosen one.</summary>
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

    /// <summary>Has no effect, because every turn is saved. The property is only kept because the file contains it.</summary>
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

    /// <summary>The checksum of the newest autosave when `lastSave` was set, empty if there was none. If the autosave has another checksum when
    /// the program starts, it was written later than `lastSave`. Null while `lastSave` is itself the newest autosave.</summary>
    [Setting("lastAutosaveSeal", isHistory = true)]
    public string? lastAutosaveSeal { get; set; }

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

    /// <summary>Whether menus offer matches by e-mail. The debug parameters decide until the player has chosen.</summary>
    [Setting("pbemMode", isHistory = true)]
    public bool pbemMode { get; set; }

    [Setting("pbemSavesPath", isHistory = true)]
    public string? pathToPBEMSavesDir { get; set; }

    /// <summary>The names of opponents by their addresses. Null until the first one is added.</summary>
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

    /// <summary>The player's name for the opponent with this address. Without one, the address itself.</summary>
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
