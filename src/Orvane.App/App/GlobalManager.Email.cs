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
        pathToPBEMZipToSend = folder == "" ? "" : folder + SharedData.zipFileExtension;
        if (folder == "")
            return L.str("PBEM_ProvideSavesPathFirst");

        string? problem = null;
        try
        {
            // Cut off here, nothing stands in the match that would pass for a turn that was sent.
            string packing = Directory.CreateTempSubdirectory("orvane").FullName;
            var write = sc.prepareSave(packing);
            await worker(() => problem = pack(write, packing, folder));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            problem = failure.Message;
        }
        if (problem != null)
            return problem;
        scenario.baseDirPath = folder;
        remember(name!, scenario.match);
        achievements.push();
        sendingSaveFailed = false;
        if (SavedGame.read(folder) is { } sent)
            displayManualPBEMZipSendAlert = new(sent, SavedGames.scenarioOf(sent).sides, userProfile);
        return null;
    }

    /// <summary>First the archive, then the turn's folder: once that stands there, the match waits for the others.</summary>
    string? pack(Action write, string packing, string folder)
    {
        string place = packing;
        try
        {
            write();
            place = folder;
            // Without a folder beside it the archive would pass for one that has arrived.
            Directory.CreateDirectory(folder);
            if (!ZipUtils.CompressDirectory(pathToPBEMZipToSend, packing))
                return L.str("Email_NotPacked", pathToPBEMZipToSend);
            GameFolder.copy(packing, folder);
            return null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Debugger.LogError(failure.Message);
            return L.str("Email_NotPacked", place);
        }
        finally
        {
            SystemUtil.deleteDir(packing, recursive: true);
            if (Directory.Exists(folder) && !Directory.EnumerateFileSystemEntries(folder).Any())
            {
                SystemUtil.deleteFile(pathToPBEMZipToSend);
                SystemUtil.deleteDir(folder, recursive: false);
            }
        }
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
