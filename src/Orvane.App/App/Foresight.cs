namespace Orvane.App;

/// <summary>What the first screens would have to wait for is read beside the window, while nobody needs it yet.</summary>
static class Foresight
{
    /// <summary>For all screens, while the title stands.</summary>
    public static void read(StageRoot stage)
    {
        foreach (var font in (Font[])[Cuts.title, Cuts.row, Cuts.button, Cuts.body, Cuts.caption, Cuts.note, Cuts.seaName])
            stage.fonts.width("A", font);
        (stage.pictures as PictureStore)?.readAhead(Icons.folder);
    }

    /// <summary>For a war, behind its loading screen.</summary>
    public static void read(StageRoot stage, QV_ScenarioModel scenario)
    {
        if (PathGameData.pathToGraphics(scenario.name) is { Length: > 0 } folder)
            (stage.pictures as PictureStore)?.readAhead(folder);
    }
}
