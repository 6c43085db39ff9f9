namespace Orvane.Rules;

// Settings that can change: those of the running war or, without a war, those of the program.
public static partial class SharedData
{
    public static GameSettings settings => GM.isSeated ? GM.scenarioController.settings : GameSettings.ofTheProgram;

    public static int defaultWinningScore
    {
        get => settings.defaultWinningScore;
        set => settings.defaultWinningScore = value;
    }
    public static int playingTurnDuration
    {
        get => settings.playingTurnDuration;
        set => settings.playingTurnDuration = value;
    }
    public static float zoomMouseSensibility
    {
        get => settings.zoomMouseSensibility;
        set => settings.zoomMouseSensibility = value;
    }
    public static float zoomKeySensibility
    {
        get => settings.zoomKeySensibility;
        set => settings.zoomKeySensibility = value;
    }
    public static float zoomMapMax
    {
        get => settings.zoomMapMax;
        set => settings.zoomMapMax = value;
    }
    public static bool inverseMapZoom
    {
        get => settings.inverseMapZoom;
        set => settings.inverseMapZoom = value;
    }
    public static DifficultyLevelType defaultAILevel
    {
        get => settings.defaultAILevel;
        set => settings.defaultAILevel = value;
    }
    public static bool enableAI
    {
        get => settings.enableAI;
        set => settings.enableAI = value;
    }
    public static bool debugMode
    {
        get => settings.debugMode;
        set => settings.debugMode = value;
    }
    public static float battleSpeedLand
    {
        get => settings.battleSpeedLand;
        set => settings.battleSpeedLand = value;
    }
    public static float battleSpeedAir
    {
        get => settings.battleSpeedAir;
        set => settings.battleSpeedAir = value;
    }
    public static float battleSpeedSea
    {
        get => settings.battleSpeedSea;
        set => settings.battleSpeedSea = value;
    }
    public static bool debugModeNoAirBattle
    {
        get => settings.debugModeNoAirBattle;
        set => settings.debugModeNoAirBattle = value;
    }
    public static float mainTimeScale
    {
        get => settings.mainTimeScale;
        set => settings.mainTimeScale = value;
    }
    public static bool showFPS
    {
        get => settings.showFPS;
        set => settings.showFPS = value;
    }
    public static bool debugRandom
    {
        get => settings.debugRandom;
        set => settings.debugRandom = value;
    }
    public static string debugRandomSeedString
    {
        get => settings.debugRandomSeedString;
        set => settings.debugRandomSeedString = value;
    }
    public static bool reconAlwaysSuccess
    {
        get => settings.reconAlwaysSuccess;
        set => settings.reconAlwaysSuccess = value;
    }
    public static bool reconNeverSuccess
    {
        get => settings.reconNeverSuccess;
        set => settings.reconNeverSuccess = value;
    }
    public static bool airInterceptionAlwaysSuccess
    {
        get => settings.airInterceptionAlwaysSuccess;
        set => settings.airInterceptionAlwaysSuccess = value;
    }
    public static bool airInterceptionNeverSuccess
    {
        get => settings.airInterceptionNeverSuccess;
        set => settings.airInterceptionNeverSuccess = value;
    }
    public static AttackResultType attackerAlwaysInflicts
    {
        get => settings.attackerAlwaysInflicts;
        set => settings.attackerAlwaysInflicts = value;
    }
    public static AttackResultType defenderAlwaysInflicts
    {
        get => settings.defenderAlwaysInflicts;
        set => settings.defenderAlwaysInflicts = value;
    }
    public static bool killAttackerLeader
    {
        get => settings.killAttackerLeader;
        set => settings.killAttackerLeader = value;
    }
    public static bool killDefenderLeader
    {
        get => settings.killDefenderLeader;
        set => settings.killDefenderLeader = value;
    }
    public static bool pbemMode
    {
        get => settings.pbemMode;
        set => settings.pbemMode = value;
    }
    public static bool pbemSkipPlayerLocalCheck
    {
        get => settings.pbemSkipPlayerLocalCheck;
        set => settings.pbemSkipPlayerLocalCheck = value;
    }
    public static FileLogger? randomLog
    {
        get => settings.randomLog;
        set => settings.randomLog = value;
    }

    /// <summary>Starts a new log of random numbers. It needs both `debugMode` and `debugRandom`.</summary>
    public static void initRandomLog()
    {
        randomLog?.closeLogFile();
        if (debugMode && debugRandom)
            randomLog = new FileLogger(PathGameData.pathToGameUserLogDir, "zunRandomLog.txt");
    }
}
