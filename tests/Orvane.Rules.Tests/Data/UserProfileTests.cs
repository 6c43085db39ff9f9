namespace Orvane.Rules.Tests;

public class UserProfileTests
{
    [Fact]
    public void A_saved_profile_is_loaded_unchanged()
    {
        using var folder = seated();
        var profile = new QV_UserProfile
        {
            userName = "Ána",
            musicVolume = 0.25f,
            language = SystemLanguage.French,
            lastSave = "Turn 3",
            lastMatchType = MatchType.Email,
            aiLevel = DifficultyLevelType.Expert,
            pathToPBEMSavesDir = folder.path,
            showCardMessages = false,
            aiAutoPassDelay = 9,
        };
        Assert.True(profile.addPBEMOpponent("bo@example.org", "Bo"));
        Assert.False(profile.addPBEMOpponent("bo@example.org", "Other"));
        Assert.False(profile.addPBEMOpponent("Bo <bo@example.com>", "Bo"));
        Assert.False(profile.addPBEMOpponent("bo@localhost", "Bo"));
        Assert.True(profile.save(true));

        var back = new QV_UserProfile();
        Assert.True(back.load());

        Assert.Equal(ParserUtil.encode(profile.toDictionary()), ParserUtil.encode(back.toDictionary()));
        Assert.Equal(SystemLanguage.French, L.currentLocale);
    }

    [Fact]
    public void A_new_player_gets_the_default_profile()
    {
        using var folder = seated();
        var profile = new QV_UserProfile();
        Assert.False(profile.load());
        Assert.Equal(DifficultyLevelType.Novice, profile.aiLevel);

        folder.file("assets/Data/Config/cfg.json", """{"defaultProfile":{"fow":false,"lastSave":"x","language":"Klingon"}}""");
        Assert.True(profile.load());
        Assert.Equal(
            (false, "", DifficultyLevelType.Voluntary, SystemLanguage.English),
            (profile.enableFogOfWar, profile.lastSave, profile.aiLevel, profile.language)
        );
    }

    [Fact]
    public void Debug_settings_can_switch_off_phases()
    {
        using var folder = seated();
        var profile = new QV_UserProfile();
        string file = folder.file("ZUNData/debugParams.json", """{"Supply":false,"BeginTurn":true,"mainTimeScale":4}""");
        Assert.True(profile.loadDebugParams());
        Assert.Equal([GamePhaseType.Supply], Enum.GetValues<GamePhaseType>().Where(phase => !profile.isEnabled(phase)));
        Assert.Equal(4, new ScenarioController().settings.mainTimeScale); // the next war uses the setting too

        File.WriteAllText(file, """{"debugParams":{"zunDebugMode":true}}""");
        profile.loadDebugParams();
        Assert.True(profile.isEnabled(GamePhaseType.Supply));
        Assert.True(SharedData.debugMode);
    }

    static TestFolder seated()
    {
        GM.seat(new ScenarioController());
        LocalizeManager.seat(new LocalizeManager(SystemLanguage.English, "none"));
        Debugger.divert((_, _) => { });
        return Some.folder();
    }
}
