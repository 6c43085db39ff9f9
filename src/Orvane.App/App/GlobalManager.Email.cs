namespace Orvane.App;

// A turn of a match by e-mail is over: it is put into an archive that the player sends to whoever comes next.
partial class GlobalManager
{
    bool displayManualPBEMZipSendAlert;
    string nextPlayers = "";

    public EmailMatches emailMatches => field ??= new(this);

    /// The archive of the turn that was sent last.
    public string pathToPBEMZipToSend { get; private set; } = "";

    public bool sendingSaveFailed { get; private set; }

    /// Saves the running war for the next player and packs it. What went wrong comes back; then nothing was sent, and it can be tried again.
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

        string? before = scenario.baseDirPath,
            problem = null;
        try
        {
            // Cut off here, nothing stands in the match that would pass for a turn that was sent.
            string packing = Directory.CreateTempSubdirectory("orvane").FullName;
            sc.scenarioBaseDirPath = packing;
            var write = sc.prepareSave(force: true);
            await worker(() => problem = pack(write, packing, folder));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            problem = failure.Message;
        }
        scenario.baseDirPath = problem == null ? folder : before;
        if (problem != null)
            return problem;
        remember(name!, scenario.match);
        nextPlayers = whoIsNext(sc);
        (sendingSaveFailed, displayManualPBEMZipSendAlert) = (false, true);
        return null;
    }

    /// First the archive, then the turn's folder: once that stands there, the match waits for the others.
    string? pack(Action write, string packing, string folder)
    {
        string place = packing;
        try
        {
            write();
            place = folder;
            Directory.CreateDirectory(Path.GetDirectoryName(folder)!);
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
        }
    }

    /// The end of a war goes to everybody.
    string whoIsNext(ScenarioController sc)
    {
        if (sc.current!.outcomeType == GameOutcomeType.None)
            return L.str("Email_Next", L.str(sc.players.current!.name), addressOf(sc.players.current));
        var others = sc.players.Where(sc.isEmailHuman).DistinctBy(player => player.matchIdentifier);
        return L.str("Email_EndForAll", string.Join(", ", others.Select(addressOf)));
    }

    string addressOf(QV_Player player) =>
        userProfile.nameOf(player.matchIdentifier) is var name && name == player.matchIdentifier
            ? name
            : $"{name}, {player.matchIdentifier}";

    /// In the menu after the war: where the turn lies, and to whom it goes.
    async Task tellOfSentTurn()
    {
        bool wantsFolder;
        if (sendingSaveFailed)
        {
            sendingSaveFailed = false;
            wantsFolder = await alerts.alertCannotSendPBEMSave();
        }
        else if (displayManualPBEMZipSendAlert)
        {
            displayManualPBEMZipSendAlert = false;
            wantsFolder = await alerts.alertManualPBEMZipSend(nextPlayers);
        }
        else
            return;
        if (wantsFolder)
            addresses.openFolder(Path.GetDirectoryName(pathToPBEMZipToSend) ?? "");
    }
}
