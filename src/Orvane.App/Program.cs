using Orvane.App;

StageLog.warn = Debugger.LogWarning;
try
{
    var stage = new StageRoot(new PictureStore(PathGameData.assetsRoot), GameTheme.theme);
    using var window = new StageWindow(stage, "Banners of Orvane");
    var program = new GlobalManager(stage, new(stage, PathGameData.assetsRoot)) { worker = Task.Run, endProgram = window.close, savePicture = window.savePicture };
    window.mayClose = program.mayClose;
    using (stage.loop.hold()) program.start(args);
    window.run();
    return 0;
}
catch (NoDisplayException problem)
{
    Console.Error.WriteLine(problem.Message);
    return 1;
}
