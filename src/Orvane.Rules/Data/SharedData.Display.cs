namespace Orvane.Rules;

// How things look: sizes, depths, colours. A lower depth is nearer the viewer.
public static partial class SharedData
{
    public const string sceneNameMainGameScene = "SZun_GameScene";
    public const string sceneNameMainMenuScene = "SZun_MainMenu";
    public const string sceneNameOptionsInGameScene = "SZun_InGameOptions";
    public const string sceneNameStructureInfos = "SZun_GUIStructureInfos";
    public const string sceneNameGUICardDiceWindowScene = "SZun_GUICardDiceWindow";
    public const string sceneNameGUIMsBoxScene = "SZun_GUIMessageBox";
    public const string sceneNameGUIEndGame = "SZun_GUIEndGame";
    public const string sceneNameGUIScenarioDescription = "SZun_GUIScenarioDescription";
    public const string sceneNameGUIAIConfigPath = "SZun_GUIConfigAIPath";
    public const string sceneNameGUIAchievements = "SZun_GUIAchievements";
    public const string sceneNameCreditsScene = "SZun_GameCredits";
    public const string sceneNamePrivacy = "SZun_Privacy";
    public const string sceneNameStore = "SZun_Store";
    public const string sceneNameSendSave = "SZun_GUISendSave";
    public const string sceneFileBrowser = "SZun_GUIFileBrowser";
    public const string sceneNameBattleSummary = "SZun_GUIBattleSummary";
    public const string sceneNamePDFViewer = "SZun_GUIPDFViewer";

    public static readonly Colour mapSelectedColor = ConvertUtil.colorFrom255(255, 152, 0);
    public static readonly Colour mapSelectableColor = Colour.yellow;
    public static readonly Colour guiPriceColorStandard = ConvertUtil.colorFrom255(54, 138, 248);
    public static readonly Colour guiPriceColorPaid = Colour.green;
    public static readonly Colour guiDisbandColorStandard = Colour.red;
    public static readonly Colour normalMoralFactorColor = new(1, 0.47f, 0.06f);
    public static readonly Colour normalCombatFactorColor = Colour.white;
    public static readonly Colour normalMoveFactorColor = Colour.white;
    public static readonly Colour bonusFactorColor = Colour.green;
    public static readonly Colour malusFactorColor = Colour.red;
    public static readonly Colour battleHUDDeathColor = Colour.red;
    public static readonly Colour battleHUDPanicColor = Colour.red;
    public static readonly Colour gameLogBgColor = Colour.black;
    public static readonly Colour nextPhaseButtonFullColor = new(0, 0.9f, 0.1f);
    public static readonly Colour nextPhaseButtonPartialColor = new(1, 1, 1, 0);
    public static readonly Colour movementBlueColor = ConvertUtil.colorFrom255(16, 94, 200);
    public static readonly Colour movementAltBlueColor = ConvertUtil.colorFrom255(20, 114, 240);
    public static readonly Colour movementRedColor = ConvertUtil.colorFrom255(221, 12, 17);
    public static readonly Colour movementAltRedColor = ConvertUtil.colorFrom255(248, 15, 20);
    public static readonly Colour movementOrangeColor = ConvertUtil.colorFrom255(209, 107, 16);
    public static readonly Colour movementAltOrangeColor = ConvertUtil.colorFrom255(221, 110, 12);
    public static readonly Colour movementGreenColor = ConvertUtil.colorFrom255(13, 196, 21);
    public static readonly Colour movementAltGreenColor = ConvertUtil.colorFrom255(19, 236, 28);
    public static readonly Colour movementYellowColor = ConvertUtil.colorFrom255(228, 187, 23);
    public static readonly Colour movementAltYellowColor = ConvertUtil.colorFrom255(243, 207, 65);
    public static readonly Colour movementGreyColor = ConvertUtil.colorFrom255(127, 130, 133);
    public static readonly Colour movementAltGreyColor = ConvertUtil.colorFrom255(201, 204, 208);
    public static readonly Colour regionFOWColor = new(0.55f, 0.55f, 0.55f);
    public static readonly Colour regionSuppliedColor = new(0.5f, 1, 0.5f);
    public static readonly Colour regionUnsuppliedColor = new(1, 0.5f, 0.5f);
    public static readonly Colour visualFXBlinkAllowColor = new(0, 0.5f, 0);
    public static readonly Colour visualFXBlinkForbidColor = new(0.5f, 0, 0);

    public const float regionAnchorUnitViewDepthLevel = -1;
    public const float regionAnchorBattleSymbolViewDepthLevel = -1.5f;

    public const float selectedUnitHaloSize = 1.4f;
    public const float zoomMapMin = 45;
    public const float zoomMapExamineStack = 60;
    public const float zoomMapExamineRegion = 100;
    public const float scrollSpeedH = 800;
    public const float scrollSpeedV = 800;
    public const float scrollPanZonePercentH = 1;
    public const float scrollPanZonePercentV = 1;
    public const float guiCommonFadeTime = 0.2f;
    public const float guiMainMenuMenuFadeInTime = 0.4f;
    public const float guiMainMenuMenuFadeOutTime = 0.2f;
    public const float mainMenuButtonWidthDelta = 30;
    public const float mainMenuButtonScaleDelta = 1.03f;
    public const float mainMenuButtonTweenTime = 0.1f;
    public const float cardHeight = 610;
    public const float cardHToScreenHRatioSmallScreen = 0.85f;
    public const float smallScreenThreshold = 6.5f;
    public const bool seaFrontierEnabled = false;
    public const string structureMainBackgroundDefault = "Structure_Background.png";
    public const string structureMainBackgroundBorderDefault = "Structure_Border.png";
    public const string structureMainBackgroundBorderFortifiedDefault = "Structure_Border_Fortified.png";

    public static VisualFXParams visualFXBlinkAllow => new(6, visualFXBlinkAllowColor, 0.5f);
    public static VisualFXParams visualFXBlinkForbid => new(6, visualFXBlinkForbidColor, 0.5f);
    public static VisualFXParams visualFXCreateUnit => new(0, Colour.white, 0.6f);
    public static VisualFXParams visualFXCreateStructure => new(0, Colour.white, 1);
    public static VisualFXParams visualFXRemoveStructure => new(0, Colour.white, 0.5f);
}
