namespace Orvane.App;

// The developers' console: it reads the war between two thoughts of the computer, and changes it only between two steps.
partial class GameScene
{
    ConsoleWindow? console;

    /// <summary>Lines and aliases of earlier times are read when the console is first shown.</summary>
    public DebugCommand commands => field ??= makeCommands();

    DebugCommand makeCommands()
    {
        var made = new DebugCommand
        {
            refusal = refusalOf,
            changed = showChange,
            hide = () => showDebugConsole(false),
            openFile = file => program.openOutside(new Uri(Path.GetFullPath(file)).AbsoluteUri),
        };
        made.load();
        DebugCommandTable.fill(made, this);
        made.rehearse();
        return made;
    }

    public bool isDebugConsoleVisible => console != null;

    public void showDebugConsole(bool state)
    {
        if (state == isDebugConsoleVisible)
            return;
        map.noted = state ? note : null;
        if (state)
            console = program.stage.screens.push(new ConsoleWindow(commands));
        else
        {
            console!.close();
            console = null;
        }
    }

    void note(object pressed) =>
        console?.add(
            pressed switch
            {
                QV_UnitStack units => units.toStringId(' '),
                QV_CoreModel model => DebugCommandDefs.written(model.name),
                _ => "",
            }
        );

    string? refusalOf(DebugCommandStruct command, string[] words) =>
        command.isFree ? null
        : sc.table.isThinking ? "A computer player is thinking. Try again when it has moved."
        : command.changes(words) && !war.mayBeSaved && !(command.takesEmptySeats && sc.currentGameWatcher(true) == null)
            ? war.waitsForCard ? "Finish or skip the card first."
                : "Something is on its way. The war can be changed while it waits for a player's orders."
        : null;

    /// <summary>At once on the map and around it; what the rules have told of it follows as after an order.</summary>
    void showChange()
    {
        map.updateRegionsAnchors();
        map.updateFOW(true);
        hud.updateHUDInfos();
        hud.updateMovement();
        war.order(sc.table.show);
    }

    public void openPathConfig()
    {
        if (!openScreens.Any(screen => screen is GUIAIConfigPath))
            open(ScreenNames.sceneNameGUIAIConfigPath);
    }
}
