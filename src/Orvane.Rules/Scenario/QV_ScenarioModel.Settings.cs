using System.Reflection;

namespace Orvane.Rules;

// Settings of the program that a scenario changes while it is being played.
public partial class QV_ScenarioModel
{
    readonly GameSettings settings = new();

    /// <summary>A key in the file, with the field of the settings that it sets. A key without a field has no effect. It is only saved, with
    /// the value `written`, because files have always contained it.</summary>
    sealed record FileSetting(string key, string field = "", object? written = null, bool isWritten = true)
    {
        readonly FieldInfo? place = typeof(GameSettings).GetField(field);

        public bool isRead => place != null;

        public object? of(GameSettings settings) => place == null ? written : place.GetValue(settings);

        public void give(GameSettings settings, object? value) => place?.SetValue(settings, value);
    }

    // The settings in the order of the file.
    static readonly FileSetting[] fileSettings =
    [
        new("soundVolume", nameof(GameSettings.sfxVolume)),
        new("maxSoundVolume", nameof(GameSettings.maxSoundVolume)),
        new("nbPlayers", nameof(GameSettings.nbPlayers)),
        new("winningScore", nameof(GameSettings.defaultWinningScore), isWritten: false),
        new("playingTurnDuration", nameof(GameSettings.playingTurnDuration)),
        new("turnBetweenAutoSave", nameof(GameSettings.turnBetweenAutoSave)),
        new("turnBetweenStatSave", nameof(GameSettings.turnBetweenStatSave)),
        new("zoomMouseSensibility", nameof(GameSettings.zoomMouseSensibility)),
        new("inverseMapZoom", nameof(GameSettings.inverseMapZoom)),
        new("zoomKeySensibility", nameof(GameSettings.zoomKeySensibility), isWritten: false),
        new("seaFrontierEnabled", written: false),
        new("aiProvisionCenterGarrisonMultiplier", written: SharedData.aiProvisionCenterGarrisonMultiplier),
        new("aiPresenceCountSameTheater", written: SharedData.aiPresenceCountSameTheater),
        new("aiPresenceCountPredilectionTheaterPeace", written: SharedData.aiPresenceCountPredilectionTheaterPeace),
        new("aiPresenceCountPredilectionTheaterWar", written: SharedData.aiPresenceCountPredilectionTheaterWar),
        new("aiPresenceCountAboveAvgGarrison", written: SharedData.aiPresenceCountAboveAvgGarrison),
        new("aiGarrisonSpyThreshold", written: SharedData.aiGarrisonSpyThreshold),
        new("aiFortifiedDefBasedAttackMultiplier", written: SharedData.aiFortifiedDefBasedAttackMultiplier),
        new("aiDefBasedAttackMultiplier", written: SharedData.aiDefBasedAttackMultiplier),
    ];

    internal static IEnumerable<string> settingsOnlyWritten => fileSettings.Where(one => !one.isRead).Select(one => one.key);

    void readSettings(Dictionary<string, object?> record)
    {
        foreach (var one in fileSettings.Where(one => one.isRead))
            one.give(
                settings,
                one.of(settings) switch
                {
                    int now => ParserUtil.getInt32FromDict(record, one.key, now),
                    float now => ParserUtil.getFloatFromDict(record, one.key, now),
                    bool now => ParserUtil.getBooleanFromDict(record, one.key, now),
                    var other => throw new InvalidOperationException($"{one.key} holds {other}, which no reader reads"),
                }
            );
    }

    /// <summary>Copies the scenario's settings into those of the war.</summary>
    public void applySettings(GameSettings ofTheGame)
    {
        foreach (var one in fileSettings)
            one.give(ofTheGame, one.of(settings));
    }

    static void writeSettings(Dictionary<string, object?> record)
    {
        foreach (var one in fileSettings.Where(one => one.isWritten))
            record[one.key] = one.of(SharedData.settings);
    }
}
