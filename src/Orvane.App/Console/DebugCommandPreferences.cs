namespace Orvane.App;

/// <summary>Commands about settings of the program, and the command that saves the war.</summary>
sealed class DebugCommandPreferences(GameScene game)
{
    ScenarioController sc => game.sc;

    static bool onlyAsks(string[] words) => words.Length == 2 && words.asksForUsage();

    /// <summary>Shows or sets how strong the computer players are. The running war uses the new value at once.</summary>
    public CommandResult gameAILevel(string[] words)
    {
        if (onlyAsks(words))
            return CommandResult.usage(words, " (<Easy|Medium>)");
        var profile = sc.userProfile;
        if (words.Length > 1 && EnumTypes.str2EnumType(words[1], profile.aiLevel) is var level && Enum.IsDefined(level))
            profile.aiLevel = level;
        return CommandResult.ok($"Game AI Level is {profile.aiLevel}");
    }

    public CommandResult paths(string[] words)
    {
        string text =
            $"\nGame Data ............... {PathGameData.pathToGameDataDir}"
            + $"\nGame Default Config Dir . {PathGameData.pathToGameDefaultConfigDir}"
            + $"\nGame Dir ................ {PathGameData.pathToGameDir}"
            + $"\nGame Save Dir ........... {PathGameData.pathToSavesDir}"
            + $"\nGame Sound Data ......... {PathGameData.pathToGameSoundDir}"
            + $"\nGame User Dir ........... {PathGameData.pathToGameUserDir}"
            + $"\nGame User Config Dir .... {PathGameData.pathToGameUserConfigDir}"
            + $"\nGame User Sound Data .... {PathGameData.pathToGameUserSoundData}";
        if (sc.current is { } scenario)
            text +=
                $"\nScenario AI Profil ...... {scenario.pathToAIProfil("")}"
                + $"\nScenario Cards Img ...... {scenario.pathToCardsGraphx("")}"
                + $"\nScenario Nations Img .... {scenario.pathToNationsGraphx("")}"
                + $"\nScenario Regions Img .... {scenario.pathToRegionsGraphx("")}"
                + $"\nScenario Img ............ {scenario.pathToScenarioGraphx("")}"
                + $"\nScenario Sounds ......... {PathGameData.pathToScenarioSoundData(scenario.name)}"
                + $"\nScenario Music ......... {PathGameData.pathToScenarioMusicData(scenario.name)}";
        return CommandResult.ok("Paths : ", text);
    }

    public CommandResult version(string[] words)
    {
        if (onlyAsks(words))
            return CommandResult.usage(words, " (<0|1>)");
        if (words.Length == 2)
            game.hud.setShowVersionInfos(words[1] == "1");
        return CommandResult.ok($"Build {BuildInfo.hash}\nDate {BuildInfo.date}\nDebug {SharedData.debugMode}");
    }

    public CommandResult enableAI(string[] words) =>
        turn(words, SharedData.enableAI, state => SharedData.enableAI = state, state => $"AI is {(state ? "enabled" : "disabled")}");

    public CommandResult showFPS(string[] words) =>
        turn(
            words,
            SharedData.showFPS,
            state => SharedData.showFPS = state,
            state => $"Showing frame per second is {(state ? "ON" : "OFF")}"
        );

    /// <summary>Switches a setting on or off if the second word is 1 or 0. Without it, only shows the setting.</summary>
    static CommandResult turn(string[] words, bool state, Action<bool> set, Func<bool, string> message)
    {
        if (onlyAsks(words))
            return CommandResult.usage(words, " (<0|1>) ");
        if (words.Length > 1)
        {
            if (!DebugCommandDefs.isNumber(words[1], out int number))
                return CommandResult.wrongFormat;
            set(state = number > 0);
        }
        return CommandResult.ok(message(state));
    }

    public CommandResult switchMouseInput(string[] words)
    {
        SelectionModeType? mode = words.ElementAtOrDefault(1) switch
        {
            "Main" => SelectionModeType.Main,
            "Alternative" => SelectionModeType.Alternative,
            "Alternative2" => SelectionModeType.SecondAlternative,
            _ => null,
        };
        if (mode == null || words.Length == 3)
            return CommandResult.usage(words, " <Main|Alternative|Alternative2>");
        InputManager.leftButton = mode.Value;
        return CommandResult.ok($"Main mouse button set to :{mode}");
    }

    /// <summary>Saves the war to the folder from which it was loaded, or to which it was last saved. The save in that folder is
    /// overwritten.</summary>
    public CommandResult saveGame(string[] words)
    {
        if (words.asksForUsage())
            return CommandResult.usage(words, "");
        try
        {
            sc.userProfile.save(true);
            sc.save(force: true);
            return CommandResult.ok($"Game saved in {sc.scenarioBaseDirPath}");
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            return CommandResult.error(problem.Message);
        }
    }

    public CommandResult listScenarios(string[] words) =>
        words.Length < 2 || onlyAsks(words) ? CommandResult.usage(words, " <User|Game>") : CommandResult.silent(true);
}
