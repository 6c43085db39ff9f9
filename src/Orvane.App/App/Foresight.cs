namespace Orvane.App;

/// <summary>Loads pictures, fonts and icons on another thread before they are needed, so that the first screens open without
/// delay.</summary>
static class Foresight
{
    /// <summary>Loads fonts and icons for all screens, while the title is shown.</summary>
    public static void read(StageRoot stage)
    {
        foreach (var font in (Font[])[Cuts.title, Cuts.row, Cuts.button, Cuts.body, Cuts.caption, Cuts.note, Cuts.seaName])
            stage.fonts.width("A", font);
        (stage.pictures as PictureStore)?.readAhead(Icons.folder);
    }

    /// <summary>Loads the pictures of a war, behind its loading screen.</summary>
    public static void read(StageRoot stage, QV_ScenarioModel scenario)
    {
        if (PathGameData.pathToGraphics(scenario.name) is { Length: > 0 } folder)
            (stage.pictures as PictureStore)?.readAhead(folder);
    }
}
