namespace Orvane.Rules;

/// <summary>Settings that a scenario, the options or the debug parameters may change. Each war has its own, so that reading another
/// scenario for a menu does not change the war that is being played.</summary>
public sealed class GameSettings
{
    public static GameSettings ofTheProgram { get; } = new();

    public int defaultWinningScore = 500;
    public int playingTurnDuration = 300;

    // The game does not use these settings. They are only kept because files contain them.
    public int nbPlayers = 6;
    public int turnBetweenAutoSave = 1;
    public int turnBetweenStatSave = 1;
    public int sfxVolume = 50;
    public int maxSoundVolume = 100;

    public float zoomMouseSensibility = 10;
    public float zoomKeySensibility = 3;
    public bool inverseMapZoom;
    public float zoomMapMax = 1536;

    public DifficultyLevelType defaultAILevel = DifficultyLevelType.Voluntary;
    public bool enableAI = true;

    public bool debugMode;
    public float battleSpeedLand = 1;
    public float battleSpeedAir = 1;
    public float battleSpeedSea = 1;
    public bool debugModeNoAirBattle;
    public float mainTimeScale = 1;
    public bool showFPS;
    public bool debugRandom;
    public string debugRandomSeedString = "";
    public bool reconAlwaysSuccess;
    public bool reconNeverSuccess;
    public bool airInterceptionAlwaysSuccess;
    public bool airInterceptionNeverSuccess;
    public AttackResultType attackerAlwaysInflicts = AttackResultType.None;
    public AttackResultType defenderAlwaysInflicts = AttackResultType.None;
    public bool killAttackerLeader;
    public bool killDefenderLeader;
    public bool pbemMode;
    public bool pbemSkipPlayerLocalCheck;
    public FileLogger? randomLog;

    public GameSettings copy() => (GameSettings)MemberwiseClone();
}
