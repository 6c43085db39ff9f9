namespace Orvane.App;

/// <summary>The names by which some screens can be opened.</summary>
static class ScreenNames
{
    public const string sceneNameMainGameScene = "SZun_GameScene";
    public const string sceneNameMainMenuScene = "SZun_MainMenu";
    public const string sceneNameOptionsInGameScene = "SZun_InGameOptions";
    public const string sceneNameGUIMsBoxScene = "SZun_GUIMessageBox";
    public const string sceneNameGUIAchievements = "SZun_GUIAchievements";
    public const string sceneNameCreditsScene = "SZun_GameCredits";
    public const string sceneNamePrivacy = "SZun_Privacy";
    public const string sceneNameStore = "SZun_Store";
    public const string sceneFileBrowser = "SZun_GUIFileBrowser";
    public const string sceneNamePDFViewer = "SZun_GUIPDFViewer";
}
