namespace Orvane.Rules;

// Paths of pictures that ship with the game.
public static partial class PathGameData
{
    public static string defaultIconTransportFullUnit => fullnameToGraphics("Common/TransportFullIcon.png");
    public static string defaultIconTransportHalfUnit => fullnameToGraphics("Common/TransportHalfIcon.png");

    /// <summary>The background picture for the siege of a fortress. For a town without walls it is `siegeTownImage`.</summary>
    public static string siegeBattleImage => fullnameToGraphics("Connections/SiegeBattleImage.png");
    public static string siegeTownImage => fullnameToGraphics("Connections/SiegeTownImage.png");

    /// <summary>The background picture of a battle across this kind of obstacle. Empty when there is none.</summary>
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

    /// <summary>The background picture of battles in this terrain.</summary>
    public static string terrainBattleImage(string? filename)
    {
        if (filename == null || SystemUtil.pathInside(assetsRoot, filename) == null)
            return "";
        int end = filename.LastIndexOf('.');
        return $"Graphics/Battlefields/{(end < 0 ? filename : filename[..end])}";
    }

    public static string pathToProductCategoryImg(StoreProductCategory category) =>
        category == StoreProductCategory.Product_None ? "" : $"Graphics/ProductCategories/{category}";
}
