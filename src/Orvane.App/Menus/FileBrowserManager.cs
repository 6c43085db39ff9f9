namespace Orvane.App;

enum FileBrowserAction
{
    SelectFile,
    SelectFolder,
    SaveFile,
    SaveFolder,
}

/// <summary>What a file browser is opened for.</summary>
sealed record FileBrowserRequest(FileBrowserAction action, string header, string validateLabel)
{
    public string startPath { get; init; } = "";

    /// <summary>Only files that end so; a saved file gets it.</summary>
    public string extension { get; init; } = "";
    public bool allowCancel { get; init; } = true;

    /// <summary>The player cannot leave this folder.</summary>
    public string basePath { get; init; } = "";

    /// <summary>The player chooses the place, not the name.</summary>
    public string forcedName { get; init; } = "";

    /// <summary>Why the player may not choose this path, in words; null when he may.</summary>
    public Func<string, string?> refusal { get; init; } = _ => null;
}

static class FileBrowserManager
{
    /// <summary>The whole path of what was chosen; null when the player thought better of it.</summary>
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
