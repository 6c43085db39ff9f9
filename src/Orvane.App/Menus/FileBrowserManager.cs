namespace Orvane.App;

enum FileBrowserAction
{
    SelectFile,
    SelectFolder,
    SaveFile,
    SaveFolder,
}

/// <summary>What a file browser is opened for, and what the player may choose.</summary>
sealed record FileBrowserRequest(FileBrowserAction action, string header, string validateLabel)
{
    public string startPath { get; init; } = "";

    /// <summary>The ending of the files that can be chosen. It is added to the names of saved files.</summary>
    public string extension { get; init; } = "";
    public bool allowCancel { get; init; } = true;

    /// <summary>The folder that the player cannot leave. If empty, any folder is allowed.</summary>
    public string basePath { get; init; } = "";

    /// <summary>The fixed name, when the player chooses only the place.</summary>
    public string forcedName { get; init; } = "";

    /// <summary>Returns why the player may not choose this path, as text, or null when it is allowed.</summary>
    public Func<string, string?> refusal { get; init; } = _ => null;
}

static class FileBrowserManager
{
    /// <summary>Returns the full path that was chosen, or null when the player cancelled.</summary>
    public static Task<string?> showBrowser(GlobalManager program, FileBrowserRequest request) =>
        program.stage.screens.push(new GUIFileBrowser(program, request)).answer;

    public static Task<string?> choosePBEMSavesPath(GlobalManager program, string startPath) =>
        showBrowser(
            program,
            new(FileBrowserAction.SelectFolder, L.str("FileBrowser_SelectPBEMSavesDir"), L.str("FileBrowser_Select"))
            {
                startPath = startPath,
                refusal = path => PathGameData.isFilledByGame(path) ? L.str("FileBrowser_GamesOwn") : null,
            }
        );
}
