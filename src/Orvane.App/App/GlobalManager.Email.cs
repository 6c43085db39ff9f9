namespace Orvane.App;

// Packs a finished turn of a match by e-mail into an archive, which the player sends to the next player.
partial class GlobalManager
{
    TurnToSend? displayManualPBEMZipSendAlert;

    public EmailMatches emailMatches => field ??= new(this);

    /// <summary>The archive of the turn that was packed last.</summary>
    public string pathToPBEMZipToSend { get; private set; } = "";

    public bool sendingSaveFailed { get; private set; }

    /// <summary>Saves the running war for the next player and packs the save into an archive. Returns null, or the reason if that fails.
    /// The player can then try it again.</summary>
    public async Task<string?> sendPBEMSave()
    {
        var sc = war!.sc;
        var scenario = sc.current!;
        string? name = PathGameData.getPBEMTurnDirName(scenario, sc.players.current);
        string folder = PathGameData.pathToSaveDir(name, scenario.match);
        sendingSaveFailed = true;
        pathToPBEMZipToSend = folder == "" ? "" : TurnOutbox.archiveOf(folder);
        if (folder == "")
            return L.str("PBEM_ProvideSavesPathFirst");

        string? unwritten = null;
        try
        {
            string packing = TurnOutbox.packingFolder();
            var write = sc.prepareSave(packing);
            await worker(() => unwritten = TurnOutbox.put(write, packing, folder));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return failure.Message;
        }
        if (unwritten != null)
            return L.str("Email_NotPacked", unwritten);
        scenario.baseDirPath = folder;
        remember(name!, scenario.match);
        achievements.push();
        sendingSaveFailed = false;
        if (SavedGame.read(folder) is { } sent)
            displayManualPBEMZipSendAlert = new(sent, SavedGames.scenarioOf(sent).sides, userProfile);
        return null;
    }

    /// <summary>Shows a message in the main menu which says where the archive with the turn is, and to whom the player has to send
    /// it.</summary>
    async Task tellOfSentTurn()
    {
        if (sendingSaveFailed)
        {
            sendingSaveFailed = false;
            if (await alerts.alertCannotSendPBEMSave())
                openFolder(Path.GetDirectoryName(pathToPBEMZipToSend) ?? "");
        }
        else if (displayManualPBEMZipSendAlert is { } turn)
        {
            displayManualPBEMZipSendAlert = null;
            await helpToSend(turn);
        }
    }

    public async Task helpToSend(TurnToSend turn)
    {
        if (await alerts.alertManualPBEMZipSend(turn))
            openFolder(turn.folder);
    }

    /// <summary>Opens the folder in the system's file browser. If there is none, copies the path to the clipboard and tells the
    /// player.</summary>
    public void openFolder(string path)
    {
        if (addresses.openFolder(path))
            return;
        stage.clipboard.text = path;
        alerts.showAlert("", L.str("Email_FolderNotOpened", path), MsBoxType.INFO).widen();
    }
}
