using Orvane.App;

// Changes the folder for saves and settings, before anything is read from the usual one.
if (args is ["--data", var folder, .. var words])
    (PathGameData.dataRoot, args) = (folder, words);

if (args is [ScenarioTrial.word, var scenario])
    return ScenarioTrial.play(scenario);

// A measurement gets an empty folder, so that it does not touch the player's own wars.
string? measured = args is ["measure"] ? Directory.CreateTempSubdirectory("orvane").FullName : null;
if (measured != null)
    PathGameData.dataRoot = measured;

StageLog.warn = Debugger.LogWarning;

// Writes the file that players send when they report a fault.
Debugger.written += (type, text) => LOG.log(text, type);

// Logs exceptions from other threads that nobody has awaited.
TaskScheduler.UnobservedTaskException += (_, lost) => Debugger.LogException(lost.Exception);
try
{
    var stage = new StageRoot(new PictureStore(PathGameData.assetsRoot), GameTheme.theme);
    _ = Task.Run(() => Foresight.read(stage));
    StageWindow? opened = null;
    using var data = DataLock.take();
    if (data == null)
        return tellRunning(stage);
    var program = new GlobalManager(stage, new(stage, PathGameData.assetsRoot))
    {
        worker = Task.Run,
        endProgram = () => opened?.close(),
        savePicture = (path, times) => opened?.savePicture(path, times),
    };
    // Wars and menus begin to load while the window is still opening.
    using (stage.loop.hold())
        if (measured != null)
            new StartMeter(program).run().unawaited();
        else
            program.start(args);
    using var window = opened = new StageWindow(stage, "Banners of Orvane") { mayClose = program.mayClose, survives = program.survives };
    program.showOn(window);
    window.run();
    return 0;
}
catch (NoDisplayException problem)
{
    Console.Error.WriteLine(problem.Message);
    return 1;
}
finally
{
    if (measured != null)
        SystemUtil.deleteDir(measured, recursive: true);
}

// Tells the player that the game is running already: on the console, and in a window for players who do not see the console.
static int tellRunning(StageRoot stage)
{
    new QV_UserProfile().load(); // for the player's language
    string text = L.str("Alert_AlreadyRunning_Msg", PathGameData.dataRoot);
    Console.Error.WriteLine(text);
    using var window = new StageWindow(stage, "Banners of Orvane", 960, 540);
    using (stage.loop.hold())
        tell().unawaited();
    window.run();
    return 1;

    async Task tell()
    {
        await new AlertManager(stage).showAlert(L.str("Alert_AlreadyRunning_Title"), text, MsBoxType.INFO).answer;
        window.close();
    }
}
