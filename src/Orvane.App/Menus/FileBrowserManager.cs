namespace Orvane.App;

enum FileBrowserAction
{
    SelectFile,
    SelectFolder,
    SaveFile,
    SaveFolder,
}

/// What a file browser is opened for.
sealed record FileBrowserRequest(FileBrowserAction action, string header, string validateLabel)
{
    public string startPath { get; init; } = "";

    /// Only files that end so; a saved file gets it.
    public string extension { get; init; } = "";
    public bool allowCancel { get; init; } = true;

    /// The player cannot leave this folder.
    public string basePath { get; init; } = "";

    /// The player chooses the place, not the name.
    public string forcedName { get; init; } = "";

    /// Why the player may not choose this path, in words; null when he may.
    public Func<string, string?> refusal { get; init; } = _ => null;
}

static class FileBrowserManager
{
    /// The whole path of what was chosen; null when the player thought better of it.
    public static Task<string?> showBrowser(GlobalManager program, FileBrowserRequest request) =>
        program.stage.screens.push(new GUIFileBrowser(program, request)).answer;

    public static Task<string?> choosePBEMSavesPath(GlobalManager program, string startPath) =>
        showBrowser(
            program,
            new(FileBrowserAction.SelectFolder, L.str("FileBrowser_SelectPBEMSavesDir"), L.str("OptionsMenu_Ok"))
            {
                startPath = startPath,
                refusal = path => PathGameData.isFilledByGame(path) ? L.str("FileBrowser_GamesOwn") : null,
            }
        );
}
