namespace Orvane.App;

/// <summary>Shows messages and questions to which the player must react before doing anything else. For example: `if (await
/// alerts.alertNoMove()) ...`.</summary>
sealed class AlertManager(StageRoot stage)
{
    GUIMessageBox? open;

    /// <param name="act">The key of the text on the main button, which names what will be done. If empty, the box has only a button to
    /// close it.</param>
    public GUIMessageBox showAlert(string title, string message, MsBoxType type, string act = "", bool mayStayAway = false) =>
        open = stage.screens.push(new GUIMessageBox(title, message, type, act, mayStayAway));

    /// <summary>Adds a line to the message that is shown now. Does nothing if no message is open.</summary>
    public void appendLine(string? line)
    {
        if (open is { isOpen: true } box && !string.IsNullOrEmpty(line))
            box.message = box.message == "" ? line : $"{box.message}\n{line}";
    }

    Task say(MsBoxType type, string message, string title = "") => showAlert(text(title), text(message), type).answer;

    Task<bool> ask(string message, string act, string title = "", MsBoxType type = MsBoxType.QUESTION) =>
        showAlert(text(title), text(message), type, act).answer;

    static string text(string key) => key == "" ? "" : L.str(key);

    public Task<bool> alertDeleteSavedGame(string name) => askAbout("Alert_DeleteSavedGame_Msg", name);

    /// <param name="unsent">The last turn of the match, if the player may not have sent it yet. The question then warns that this turn
    /// would be deleted too.</param>
    public Task<bool> alertDeleteSavedMatch(string name, TurnToSend? unsent) =>
        askAbout("Alert_DeleteSavedMatch_Msg", name, unsent == null ? "" : L.str("Email_LostWithMatch", unsent.receivers));

    /// <summary>Asks whether to delete something. The question contains its name, because the box may hide the list in which the player has
    /// chosen it.</summary>
    Task<bool> askAbout(string question, string name, string loss = "") =>
        showAlert("", $"{L.str(question, name)}\n{loss}".TrimEnd(), MsBoxType.QUESTION, "Saves_Delete").answer;

    public Task alertSaveNameNeeded() => say(MsBoxType.WARNING, "Alert_SaveNameNeeded_Msg");

    public Task<bool> alertCancelUnitProduction() => ask("Alert_ConfirmCancelUnitProduction", "Act_StopBuilding");

    public Task<bool> alertDisbandUnit() => ask("Alert_DisbandUnit_Msg", "Act_Disband", type: MsBoxType.WARNING);

    public Task<bool> alertReplacementRemaining() => ask("Alert_ReplacementRemaining_Msg", "Act_EndPhase");

    public Task<bool> alertNothingBought() => ask("Alert_NothingBought_Msg", "Act_EndPhase");

    public Task alertNoReplacementRemaining() => say(MsBoxType.WARNING, "Alert_NoReplacementRemaining_Msg");

    public Task<bool> alertOverwriteSavedGame() => ask("Alert_OverwriteSavedGame_Msg", "Act_Replace");

    public Task alertNoConfigurationFileFound() => say(MsBoxType.ERROR, "Alert_NoConfigurationFileFound_Msg");

    /// <param name="fate">A sentence that says whether the running war will be saved.</param>
    public Task<bool> alertConfirmQuitGame(string fate = "") => askToLeave("Alert_ConfirmQuitGame_Msg", "MainMenu_Leave", fate);

    Task<bool> askToLeave(string question, string act, string fate) =>
        showAlert("", $"{L.str(question)}\n{fate}".TrimEnd(), MsBoxType.QUESTION, act).answer;

    public Task<bool> alertConfirmReturnToMainMenu() => ask("Alert_ConfirmReturnToMainMenu_Msg", "EndGamePanel_MainMenu");

    public Task alertScenarioFailedToLoad(string reason = "") =>
        showAlert("", $"{L.str("Alert_ScenarioFailedToLoad_Msg")}\n{reason}".TrimEnd(), MsBoxType.ERROR).answer;

    public Task alertNoScenario(ScenarioShelf scenarios) =>
        scenarios.invalidScenarios.Count == 0 ? alertScenarioDirEmpty() : alertNoValidScenarioFound();

    public Task alertScenarioDirEmpty() =>
        showAlert(L.str("Alert_ScenarioDirEmpty_Msg"), PathGameData.pathToScenario(""), MsBoxType.ERROR).answer;

    public Task alertNoValidScenarioFound() => showAlert(L.str("Alert_NoValidScenarioFound_Msg"), "", MsBoxType.ERROR).answer;

    public Task<bool> alertConfirmAbandonGame(string fate) =>
        askToLeave("Alert_ConfirmReturnToMainMenu_Msg", "EndGamePanel_MainMenu", fate);

    public Task alertCannotDrawCard() => say(MsBoxType.INFO, "CardsGUI_NoCardToDraw", "CardsGUI_CannotDrawCard");

    public Task alertCannotLoadPBEMUserDetails() => say(MsBoxType.INFO, "PBEM_ProvideUserDetailsFirst", title: "PBEM_CannotLoadGame");

    public Task alertCannotStartPBEMUserDetails() => say(MsBoxType.INFO, "PBEM_ProvideUserDetailsFirst", title: "PBEM_CannotStartGame");

    public Task alertCannotLoadPBEMMissingPath() => say(MsBoxType.INFO, "PBEM_ProvideSavesPathFirst", title: "PBEM_CannotLoadGame");

    public Task alertCannotStartPBEMMissingPath() => say(MsBoxType.INFO, "PBEM_ProvideSavesPathFirst", title: "PBEM_CannotStartGame");

    public Task alertEnterMatchName() => say(MsBoxType.INFO, "SelectNation_EnterMatchName", title: "PBEM_CannotStartGame");

    public Task alertMatchNameAlreadyExists() =>
        say(MsBoxType.WARNING, "SelectNation_MatchNameAlreadyExists", title: "PBEM_CannotStartGame");

    public Task alertCannotLoadSave(string reason) => showAlert("", reason, MsBoxType.ERROR).answer;

    /// <param name="folder">The folder in which the game looks for turns that arrive by e-mail.</param>
    public Task alertCannotLoadMatchDistantPlayer(string? folder) =>
        showAlert("", $"{L.str("Alert_LoadMatch_NotYourTurn")}\n{L.str("Email_WhereTurnsBelong", folder)}", MsBoxType.ERROR).answer;

    public Task alertCannotLoadSaveDistantPlayer() => say(MsBoxType.ERROR, "Alert_LoadSave_NotYourTurn");

    public Task<bool> alertTurnSentAlready() => ask("Email_SentAlready", "Saves_Load");

    public Task<bool> alertCannotSendPBEMSave() => ask("Email_StillToSend", "Act_OpenFolder", "PBEM_CannotSendSave");

    /// <summary>Tells the player where the file with the turn is, and who has to get it. Returns true if the player wants to open its
    /// folder.</summary>
    public Task<bool> alertManualPBEMZipSend(TurnToSend turn)
    {
        string text = $"{turn.whoIsNext}\n\n{L.str("Email_FileAndFolder", turn.file, turn.folder)}\n\n{L.str("PBEM_OpenSaveDir")}";
        var box = showAlert(L.str("PBEM_ManualSendSave"), text, MsBoxType.QUESTION, "Act_OpenFolder");
        box.widen();
        box.offer(L.str("Email_CopyPath"), () => stage.clipboard.text = turn.archive);
        return box.answer;
    }

    public Task alertNoStoreList() => say(MsBoxType.WARNING, "Store_NoList");

    public Task alertNoScenarioInStoreCategory() => say(MsBoxType.INFO, "Store_NoScenarioInCategory");

    public Task<bool> alertNoMove() => ask("Alert_ConfirmContinueWithoutMoving", "Act_EndPhase");
}
