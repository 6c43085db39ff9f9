namespace Orvane.App;

/// The one place through which a screen asks the player to acknowledge or confirm something. What was confirmed is done by `ok`.
sealed class AlertManager(StageRoot stage)
{
    GUIMessageBox? open;

    /// Without `cancel` the box has one button, without `dontShow` no switch for "not again".
    public GUIMessageBox showAlert(
        string title,
        string message,
        MsBoxType type,
        Action? ok = null,
        Action? cancel = null,
        Action<bool>? dontShow = null
    ) => open = stage.screens.push(new GUIMessageBox(title, message, type, ok, cancel, dontShow));

    /// Adds to the alert that is open.
    public void appendLine(string? line)
    {
        if (open is { isOpen: true } box && !string.IsNullOrEmpty(line))
            box.message = box.message == "" ? line : $"{box.message}\n{line}";
    }

    void say(MsBoxType type, string message, Action? ok = null, string title = "") => showAlert(text(title), text(message), type, ok);

    void ask(string message, Action ok, Action cancel, string title = "", MsBoxType type = MsBoxType.QUESTION) =>
        showAlert(text(title), text(message), type, ok, cancel);

    static string text(string key) => key == "" ? "" : L.str(key);

    public void alertPurchaseCannotDropUnit(Action? ok) => say(MsBoxType.WARNING, "Alert_PurchaseCannotProduceUnit_Msg", ok);

    public void alertDeleteSavedGame(Action ok, Action cancel) => ask("Alert_DeleteSavedGame_Msg", ok, cancel);

    public void alertDeleteSavedMatch(Action ok, Action cancel) => ask("Alert_DeleteSavedMatch_Msg", ok, cancel);

    public void alertSaveNameNeeded(Action? ok) => say(MsBoxType.WARNING, "Alert_SaveNameNeeded_Msg", ok);

    public void alertCancelUnitProduction(Action ok, Action cancel) => ask("Alert_ConfirmCancelUnitProduction", ok, cancel);

    public void alertDisbandUnit(Action ok, Action cancel) => ask("Alert_DisbandUnit_Msg", ok, cancel, type: MsBoxType.WARNING);

    public void alertReplacementRemaining(Action ok, Action cancel) => ask("Alert_ReplacementRemaining_Msg", ok, cancel);

    public void alertNoReplacementRemaining(Action? ok) => say(MsBoxType.WARNING, "Alert_NoReplacementRemaining_Msg", ok);

    public void alertNotEnoughTreasury(Action? ok) => say(MsBoxType.WARNING, "Alert_NotEnoughTreasury_Msg", ok);

    public void alertNoMoreCardsToBuy(Action? ok) => say(MsBoxType.WARNING, "Alert_NoMoreCardsToBuy", ok);

    public void alertOverwriteSavedGame(Action ok, Action cancel) => ask("Alert_OverwriteSavedGame_Msg", ok, cancel);

    public void alertNoConfigurationFileFound(Action? ok) => say(MsBoxType.ERROR, "Alert_NoConfigurationFileFound_Msg", ok);

    public void alertConfirmQuitGame(Action ok, Action cancel) => ask("Alert_ConfirmQuitGame_Msg", ok, cancel);

    public void alertConfirmReturnToMainMenu(Action ok, Action cancel) => ask("Alert_ConfirmReturnToMainMenu_Msg", ok, cancel);

    public void alertScenarioFailedToLoad(Action? ok) => say(MsBoxType.ERROR, "Alert_ScenarioFailedToLoad_Msg", ok);

    public void alertScenarioDirEmpty(Action? ok) =>
        showAlert(L.str("Alert_ScenarioDirEmpty_Msg"), PathGameData.pathToScenario(""), MsBoxType.ERROR, ok);

    public void alertNoValidScenarioFound(Action? ok) => showAlert(L.str("Alert_NoValidScenarioFound_Msg"), "", MsBoxType.ERROR, ok);

    public void alertConfirmAbandonGame(Action ok, Action cancel) => ask("Alert_ConfirmAbandonGame_Msg", ok, cancel);

    public void alertCannotDrawCard(Action? ok) => say(MsBoxType.INFO, "CardsGUI_NoCardToDraw", ok, "CardsGUI_CannotDrawCard");

    public void alertCannotLoadPBEMUserDetails() => say(MsBoxType.INFO, "PBEM_ProvideUserDetailsFirst", title: "PBEM_CannotLoadGame");

    public void alertCannotStartPBEMUserDetails() => say(MsBoxType.INFO, "PBEM_ProvideUserDetailsFirst", title: "PBEM_CannotStartGame");

    public void alertCannotLoadPBEMMissingPath() => say(MsBoxType.INFO, "PBEM_ProvideSavesPathFirst", title: "PBEM_CannotLoadGame");

    public void alertCannotStartPBEMMissingPath() => say(MsBoxType.INFO, "PBEM_ProvideSavesPathFirst", title: "PBEM_CannotStartGame");

    public void alertEnterMatchName() => say(MsBoxType.INFO, "SelectNation_EnterMatchName", title: "PBEM_CannotStartGame");

    public void alertMatchNameAlreadyExists() =>
        say(MsBoxType.WARNING, "SelectNation_MatchNameAlreadyExists", title: "PBEM_CannotStartGame");

    public void alertCannotLoadSave() => say(MsBoxType.ERROR, "Tooltip_Menu_ScenarioLoad_OriginalNotFound");

    public void alertCannotLoadMatchDistantPlayer() => say(MsBoxType.ERROR, "Alert_LoadMatch_NotYourTurn");

    public void alertCannotLoadSaveDistantPlayer() => say(MsBoxType.ERROR, "Alert_LoadSave_NotYourTurn");

    public void alertCannotSendPBEMSave(Action ok, Action cancel) => ask("PBEM_OpenSaveDir", ok, cancel, "PBEM_CannotSendSave");

    public void alertManualPBEMZipSend(Action ok, Action cancel) => ask("PBEM_OpenSaveDir", ok, cancel, "PBEM_ManualSendSave");

    public void alertNoScenarioInStoreCategory() => say(MsBoxType.INFO, "Store_NoScenarioInCategory");

    public void alertNoMove(Action ok, Action cancel) => ask("Alert_ConfirmContinueWithoutMoving", ok, cancel);
}
