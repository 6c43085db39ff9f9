using System.Runtime.InteropServices;
using Microsoft.Win32;
using Orvane.App;

// With `--data`, saves and settings are read from another folder. This must be set before anything is read.
if (args is ["--data", var folder, .. var words])
    (PathGameData.dataRoot, args) = (folder, words);

if (args is [ScenarioTrial.word, var scenario])
    return ScenarioTrial.play(scenario);

// When the start of the program is measured, it uses an empty folder, so that the measurement does not change the player's own wars.
string? measured = args is ["measure"] ? Directory.CreateTempSubdirectory("orvane").FullName : null;
if (measured != null)
    PathGameData.dataRoot = measured;

StageLog.warn = Debugger.LogWarning;

// Writes all messages to the log file, which players can send with a report of an error.
Debugger.written += (type, text) => LOG.log(text, type);

// Logs exceptions that were thrown on other threads and that no code has handled.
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
    // Begins to load the menu or the last war before the window is open, to save time.
    using (stage.loop.hold())
        if (measured != null)
            new StartMeter(program).run().unawaited();
        else
            program.start(args);
    using var window = opened = new StageWindow(stage, "Banners of Orvane") { mayClose = program.mayClose, survives = program.survives };
    program.showOn(window);
    var ended = new TaskCompletionSource();
    using var interrupted = saveBefore(PosixSignal.SIGINT, program, ended.Task);
    using var disconnected = saveBefore(PosixSignal.SIGHUP, program, ended.Task);
    using var terminated = saveBefore(PosixSignal.SIGTERM, program, ended.Task);
    // When the player logs out, Windows sends no signal to a program that has a window. It raises this event and waits until it returns.
    if (OperatingSystem.IsWindows())
        SystemEvents.SessionEnding += (_, _) =>
        {
            stage.loop.post(() => program.quit().unawaited());
            ended.Task.Wait();
        };
    window.run();
    ended.SetResult();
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

// The system ends the program with a signal when the player logs out, presses Ctrl+C in the console or closes the console. The program then
// saves the war and ends, as if the player had closed the window. When the console closes, the shell and the system may both send the signal,
// so a second one must not interrupt the save. But if the window has not reacted for two seconds, the next signal ends the program at once.
static PosixSignalRegistration saveBefore(PosixSignal signal, GlobalManager program, Task ended)
{
    const int patience = 2000; // milliseconds
    long unheardSince = 0;
    return PosixSignalRegistration.Create(signal, end =>
    {
        // Two signals can arrive at the same time, on two threads.
        long now = Environment.TickCount64,
            first = Interlocked.CompareExchange(ref unheardSince, now, 0);
        end.Cancel = first == 0 || now - first < patience;
        program.stage.loop.post(() =>
        {
            unheardSince = 0;
            program.quit().unawaited();
        });
        // When the console closes, Windows ends the program as soon as this call returns, so it must not return before the war is saved.
        if (end.Cancel && signal != PosixSignal.SIGINT && OperatingSystem.IsWindows())
            ended.Wait();
    });
}

// Tells the player that the game is already running. The message appears in the console, and in a window for players who have started the
// program without a console.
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
