namespace Orvane.App;

// Handles keys that have no button on the screen: screenshots for all players, and tools for developers.
partial class GameScene
{
    protected override bool onKey(KeyPress press)
    {
        if (map.marchBy(press))
            return true;
        if (!press.isPlain || press.repeated)
            return base.onKey(press);
        switch (press.key)
        {
            case Keys.Escape:
                if (!hud.closeTopmost() && !openScreens.Any(screen => screen.stepBack()))
                    program.showInGameOptions();
                return true;
            case InputManager.askAbout when userActs:
                return hud.askAbout();
            case InputManager.nextStack when userActs:
                hud.selectNextStack();
                return true;
            case InputManager.nextTown when userActs:
                hud.openNextTown();
                return true;
            case InputManager.holdStack when userActs:
                hud.holdCurrentStack();
                return true;
        }
        return SharedData.debugMode && showDebug(press.key) || base.onKey(press);
    }

    bool userActs => map.userInteractions && map.mayRead;

    /// <summary>Takes a screenshot if one of the keys for that was pressed. This works on all screens over the map.</summary>
    bool takesPicture(KeyPress press)
    {
        if (press is not { key: InputManager.screenshot or InputManager.screenshotHD, isPlain: true, repeated: false })
            return false;
        takePicture(press.key == InputManager.screenshot ? 1 : 4);
        return true;
    }

    void takePicture(int times)
    {
        string name = Path.Combine(PathGameData.dataRoot, "Pictures", $"Capture_{(int)stage!.seconds}"),
            path = name + ".png";
        // A screenshot from an earlier session may have the same name. A number is added then, so that it is not overwritten.
        for (int n = 2; File.Exists(path); n++)
            path = $"{name} ({n}).png";
        try
        {
            program.savePicture(path, times);
            hud.log.tell(L.str("Report_Picture", path));
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            hud.log.tell(problem.Message);
        }
    }

    bool showDebug(Keys key)
    {
        switch (key)
        {
            case InputManager.debug:
                showDebugConsole(!isDebugConsoleVisible);
                return true;
            case InputManager.debugAIPathConfig:
                openPathConfig();
                return true;
            case InputManager.debugRegionGradeShow when map.mayRead:
                map.showDebugRegionGrade(gradeOf);
                return true;
            case InputManager.debugUnitsGradeShow when map.mayRead:
                map.showDebugUnitGrade();
                return true;
            case InputManager.debugRegionStateShow:
                map.showDebugRegionState();
                return true;
            case InputManager.debugTimeScaleUp:
                setPace(stage!.clock.scale + .5f);
                return true;
            case InputManager.debugTimeScaleDown:
                setPace(stage!.clock.scale - (stage.clock.scale > 1 ? .5f : .1f));
                return true;
            default:
                return false;
        }
    }

    /// <summary>Returns how a computer player would rate the region if it played for the current player. Shown to developers, even while a
    /// human plays.</summary>
    string gradeOf(QV_Region region)
    {
        if (sc.players.current?.aiMind is not { } mind)
            return "";
        mind.strategy.getDebugScore(region, out string label, out _);
        return label;
    }

    /// <summary>Sets the speed of the game. Does nothing unless the developers' tools are switched on.</summary>
    public void keepPace(float scale)
    {
        if (SharedData.debugMode)
            program.stage.clock.scale = MathF.Max(.1f, scale);
    }

    void setPace(float scale)
    {
        keepPace(scale);
        GLV.log(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"TimeScale {stage!.clock.scale:0.#}"));
    }
}
