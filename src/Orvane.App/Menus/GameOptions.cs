namespace Orvane.App;

/// The settings as they stand on the options' page. The player's profile takes them only when they are kept.
sealed class GameOptions(QV_UserProfile profile)
{
    public bool showTutorialCards = profile.showTutorialCards,
        enableFogOfWar = profile.enableFogOfWar,
        alwaysDisplaySummary = profile.alwaysDisplaySummary,
        showCardMessages = profile.showCardMessages,
        showTutorialsOnTop = profile.showTutorialsOnTop,
        deletePBEMZipSaves = profile.deletePBEMZipSavesAfterImport,
        aiAutoPass = profile.aiAutoPass;
    public string aiAutoPassDelay = profile.aiAutoPassDelay.ToString(System.Globalization.CultureInfo.InvariantCulture),
        userName = profile.userName,
        userEmail = profile.userEmail,
        pathToPBEMSavesDir = profile.pathToPBEMSavesDir ?? "";
    public DifficultyLevelType aiLevel = profile.aiLevel;

    public void keep()
    {
        profile.showTutorialCards = showTutorialCards;
        profile.enableFogOfWar = enableFogOfWar;
        profile.alwaysDisplaySummary = alwaysDisplaySummary;
        profile.showCardMessages = showCardMessages;
        profile.showTutorialsOnTop = showTutorialsOnTop;
        profile.deletePBEMZipSavesAfterImport = deletePBEMZipSaves;
        profile.aiAutoPass = aiAutoPass;
        if (uint.TryParse(aiAutoPassDelay, System.Globalization.CultureInfo.InvariantCulture, out uint delay))
            profile.aiAutoPassDelay = delay;
        profile.aiLevel = aiLevel;
        profile.userName = userName;
        profile.userEmail = userEmail.Trim();
        profile.pathToPBEMSavesDir = pathToPBEMSavesDir == "" ? null : pathToPBEMSavesDir;
    }
}
