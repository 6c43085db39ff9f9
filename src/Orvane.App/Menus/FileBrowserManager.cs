namespace Orvane.App;

enum FileBrowserAction
{
    SelectFile,
    SelectFolder,
    SaveFile,
    SaveFolder,
}

/// <summary>The settings of a file browser: its texts, and what the player may choose in it.</summary>
sealed record FileBrowserRequest(FileBrowserAction action, string header, string validateLabel)
{
    public string startPath { get; init; } = "";

    /// <summary>The ending of the files that the player can choose, such as ".zip". When a file is saved, the ending is added to its
    /// name.</summary>
    public string extension { get; init; } = "";
    public bool allowCancel { get; init; } = true;

    /// <summary>The player can choose only something inside this folder. If empty, there is no such limit.</summary>
    public string basePath { get; init; } = "";

    /// <summary>The name of the file or folder, if the player may choose only where it is saved. Otherwise empty.</summary>
    public string forcedName { get; init; } = "";

    /// <summary>Returns a text that says why the player may not choose this path. Null when it is allowed.</summary>
    public Func<string, string?> refusal { get; init; } = _ => null;
}

static class FileBrowserManager
{
    /// <summary>Opens the file browser. Returns the path that the player has chosen, or null when the player has cancelled.</summary>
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
