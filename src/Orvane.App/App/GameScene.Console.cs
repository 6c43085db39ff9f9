namespace Orvane.App;

// The developers' console. Commands that only show something run while no computer player is planning. Commands that change the war run
// only while it waits for orders.
partial class GameScene
{
    ConsoleWindow? console;

    /// <summary>The console that runs what developers type. It is created when it is first opened, and then reads the lines and aliases of
    /// earlier sessions.</summary>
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
                : "Something is still happening. The war can be changed only while it waits for a player's orders."
        : null;

    /// <summary>Updates the map and the bars around it after a command has changed the war.</summary>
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
            open(new GUIAIConfigPath(this));
    }
}
