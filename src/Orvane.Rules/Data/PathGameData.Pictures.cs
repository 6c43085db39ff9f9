namespace Orvane.Rules;

// Common pictures, by their full path.
public static partial class PathGameData
{
    public static string iconDefaultBattleLogViewerDice => fullnameToGraphics("BattleLogViewer/Dice.png");
    public static string iconDefaultBattleLogViewerHit => fullnameToGraphics("BattleLogViewer/Hit.png");
    public static string iconDefaultBattleLogViewerPanic => fullnameToGraphics("BattleLogViewer/Panic.png");
    public static string iconDefaultBattleLogViewerFriendlyFire => fullnameToGraphics("BattleLogViewer/FriendlyFire.png");
    public static string iconDefaultBattleLogViewerMiss => fullnameToGraphics("BattleLogViewer/Miss.png");
    public static string actionButtonImageEntrenched => fullnameToGraphics("ActionButtons/ActionButtonEntrench.png");
    public static string actionButtonImageAirRecon => fullnameToGraphics("ActionButtons/ActionButtonAirReco.png");
    public static string actionButtonImageCancelProduction => fullnameToGraphics("ActionButtons/ActionButtonCancelProduction.png");
    public static string actionButtonImageLandRecon => fullnameToGraphics("ActionButtons/ActionButtonReco.png");
    public static string actionButtonImageDisband => fullnameToGraphics("ActionButtons/ActionButtonDisbandUnit.png");
    public static string actionButtonImageLandHide => fullnameToGraphics("ActionButtons/ActionButtonHide.png");
    public static string actionButtonImageLandShow => fullnameToGraphics("ActionButtons/ActionButtonReveal.png");
    public static string actionButtonImageSeaHide => fullnameToGraphics("ActionButtons/ActionButtonHideSea.png");
    public static string actionButtonImageSeaShow => fullnameToGraphics("ActionButtons/ActionButtonRevealSea.png");
    public static string actionButtonImageNavalInterception => fullnameToGraphics("ActionButtons/ActionButtonNavalInterception.png");
    public static string actionButtonImageRailRoad => fullnameToGraphics("ActionButtons/ActionButtonRailRoad.png");
    public static string actionButtonImageDummy => fullnameToGraphics("ActionButtons/ActionButtonDummy.png");
    public static string actionButtonImageSortCheaperFirst => fullnameToGraphics("ActionButtons/ActionButtonSortCheaperFirst.png");
    public static string actionButtonImageSortCheaperLast => fullnameToGraphics("ActionButtons/ActionButtonSortCheaperLast.png");
    public static string actionButtonImageSortNation => fullnameToGraphics("ActionButtons/ActionButtonSortNation.png");
    public static string actionButtonImageSortUnitType => fullnameToGraphics("ActionButtons/ActionButtonSortUnitType.png");
    public static string actionButtonImageStrategicBombing => fullnameToGraphics("ActionButtons/ActionButtonStrategicBombing.png");
    public static string actionButtonImageStrategicBombingCancel =>
        fullnameToGraphics("ActionButtons/ActionButtonStrategicBombingCancel.png");
    public static string actionButtonImageHelicoReturnBase => fullnameToGraphics("ActionButtons/GUI_Btn_Order_Helico_Return.png");
    public static string actionButtonImageHelicoStayRegion => fullnameToGraphics("ActionButtons/GUI_Btn_Order_Helico_Land.png");
    public static string actionButtonStackSplitAir => fullnameToGraphics("ActionButtons/GUI_Btn_Split_Air.png");
    public static string actionButtonStackSplitLand => fullnameToGraphics("ActionButtons/GUI_Btn_Split_Land.png");
    public static string actionButtonStackSplitSea => fullnameToGraphics("ActionButtons/GUI_Btn_Split_Sea.png");
    public static string iconDeathCombatUnitDefault => fullnameToGraphics("Common/DeadUnitsIcon.png");
    public static string iconPanicCombatUnitDefault => fullnameToGraphics("Common/PanicUnitsIcon.png");
    public static string iconRegionAnchorBombedDefault => fullnameToGraphics("Common/BombedIcon.png");
    public static string defaultIconTransportFullUnit => fullnameToGraphics("Common/TransportFullIcon.png");
    public static string defaultIconTransportHalfUnit => fullnameToGraphics("Common/TransportHalfIcon.png");

    /// What a siege's ground bears: the walls of a fortress, or a town without any.
    public static string siegeBattleImage => fullnameToGraphics("Connections/SiegeBattleImage.png");
    public static string siegeTownImage => fullnameToGraphics("Connections/SiegeTownImage.png");

    /// What a battle across the obstacle looks like. Empty when there is nothing to cross.
    public static string connectionNaturalImage(NaturalType type) =>
        type switch
        {
            NaturalType.Beach => fullnameToGraphics("Connections/BeachBattleImage.png"),
            NaturalType.MountainCrest => fullnameToGraphics("Connections/MountainCrestBattleImage.png"),
            NaturalType.MountainPass => fullnameToGraphics("Connections/MountainPassBattleImage.png"),
            NaturalType.Strait => fullnameToGraphics("Connections/ClearBattleImage.png"),
            NaturalType.LittleRiver => fullnameToGraphics("Connections/MinorRiverBattleImage.png"),
            NaturalType.BigRiver => fullnameToGraphics("Connections/MajorRiverBattleImage.png"),
            NaturalType.Sea => fullnameToGraphics("Connections/SeaBattleImage.png"),
            _ => "",
        };

    /// Goes behind battles in such a terrain.
    public static string terrainBattleImage(string? filename)
    {
        if (filename == null || SystemUtil.pathInside(assetsRoot, filename) == null)
            return "";
        int end = filename.LastIndexOf('.');
        return $"Graphics/Battlefields/{(end < 0 ? filename : filename[..end])}";
    }

    public static string? pathToDomainIcon(DomainType domain) =>
        domain switch
        {
            DomainType.Land => iconLandDomain,
            DomainType.Sea => iconSeaDomain,
            DomainType.Air => iconAirDomain,
            _ => null,
        };

    public static string pathToProductCategoryImg(StoreProductCategory category) =>
        category == StoreProductCategory.Product_None ? "" : $"Graphics/ProductCategories/{category}";
}
