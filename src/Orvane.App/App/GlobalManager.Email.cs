namespace Orvane.App;

// A turn of a match by e-mail is over: it is put into an archive that the player sends to whoever comes next.
partial class GlobalManager
{
    TurnToSend? displayManualPBEMZipSendAlert;

    public EmailMatches emailMatches => field ??= new(this);

    /// <summary>The archive of the turn that was sent last.</summary>
    public string pathToPBEMZipToSend { get; private set; } = "";

    public bool sendingSaveFailed { get; private set; }

    /// <summary>Saves the running war for the next player and packs it. What went
    /// wrong comes back; then nothing was sent, and it can be tried again.</summary>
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

    /// <summary>In the menu after the war: where the turn lies, and to whom it goes.</summary>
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

    /// <summary>Not every system has a program that shows folders.</summary>
    public void openFolder(string path)
    {
        if (addresses.openFolder(path))
            return;
        stage.clipboard.text = path;
        alerts.showAlert("", L.str("Email_FolderNotOpened", path), MsBoxType.INFO).widen();
    }
}
