namespace Orvane.App;

/// What the first screens would have to wait for is read beside the window, while nobody needs it yet.
static class Foresight
{
    /// For all screens, while the title stands.
    public static void read(StageRoot stage)
    {
        foreach (var font in (Font[])[Cuts.title, Cuts.row, Cuts.button, Cuts.body, Cuts.caption, Cuts.note, Cuts.seaName])
            stage.fonts.width("A", font);
        (stage.pictures as PictureStore)?.readAhead(Icons.folder);
    }

    /// For a war, behind its loading screen.
    public static void read(StageRoot stage, QV_ScenarioModel scenario)
    {
        if (PathGameData.pathToGraphics(scenario.name) is { Length: > 0 } folder)
            (stage.pictures as PictureStore)?.readAhead(folder);
    }
}
