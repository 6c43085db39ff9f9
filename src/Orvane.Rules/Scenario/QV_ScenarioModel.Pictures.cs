using System.Runtime.CompilerServices;

namespace Orvane.Rules;

// The names of pictures in the scenario's own folder. In the file, most have the name of the
// property as their key, but some have an older key.
public partial class QV_ScenarioModel
{
    readonly Dictionary<string, string> pictures = [];

    string? picture([CallerMemberName] string key = "") => pictures.GetValueOrDefault(key);

    public string? imageMountainPassBattle => picture();
    public string? imageMajorRiverBattle => picture();
    public string? imageDamagedUnit => picture("damagedUnitSprite");
    public string? imageStraitsBattle => picture();
    public string? imageMinorRiverBattle => picture();
    public string? imageMountainCrestBattle => picture();
    public string? imageLakeBattle => picture();
    public string? imageBeachBattle => picture();
    public string? imageMinorBridgeBattle => picture();
    public string? imageMajorBridgeBattle => picture();
    public string? imageNoLeader => picture("noLeaderSprite");
    public string? imageTexture => picture();
    public string? iconTension => picture("tensionIndexIcon");
    public string? iconCombatUnitAiming => picture();
    public string? iconCombatUnitHit => picture();
    public string? iconDisbandingUnit => picture();
    public string? iconDeadUnit => picture();
    public string? iconRoutedUnit => picture();
    public string? iconLifePointUnit => picture();
    public string? iconLandCombatUnit => picture();
    public string? iconNavalCombatUnit => picture("iconWaterCombatUnit");
    public string? iconAirCombatUnit => picture();
    public string? iconSupportCombatUnit => picture();
    public string? iconLoad => picture();
    public string? iconUnitWeakened => picture("damagedUnitSprite");
    public string? iconTransportUnit => picture();
    public string iconTransportFullUnit => picture() ?? PathGameData.defaultIconTransportFullUnit;
    public string iconTransportHalfUnit => picture() ?? PathGameData.defaultIconTransportHalfUnit;
    public string? iconSiege => picture();
    public string? iconSupplySource => picture();
    public string? iconSupplySourceBlocked => picture();
    public string? iconUnsuppliedUnit => picture();
    public string? iconLooting => picture();
    public string? iconStrategicStructure => picture();
    public string? iconMinorRiver => picture();
    public string? iconMajorRiver => picture();
    public string? iconStraits => picture();
    public string? iconMountainPass => picture();
    public string? iconMountainCrest => picture();
    public string? iconLake => picture();
    public string? imageBattle => picture();
    public string? imageNavalBattle => picture();
    public string? imageBackCommonUnitStack => picture();
    public string? imageUnitStep => picture();
    public string? iconMinorBridge => picture();
    public string? iconMajorBridge => picture();
    public string? iconPossibleBattle => picture();
    public string? iconBeach => picture();
    public string? iconBombed => picture();
    public string? iconRoad => picture();
    public string? iconTrench => picture();
    public string? iconUnitProduction => picture();
    public string? iconRailRoad => picture();
    public string? iconStructurePort => picture("portIcon");
    public string? iconStructureAirport => picture("airPortIcon");
    public string? iconStructureBlockade => picture("blockadeIcon");
    public string? iconStructureSiege => picture("siegeIcon");
    public string? iconStructureFortified => picture("fortifiedIcon");
    public string? iconStructureTradingPost => picture("tradingPostIcon");
    public string? iconCardsCards => picture();
    public string? iconCardsEndTurn => picture();
    public string? iconCardsMovements => picture();
    public string? iconCardsCombats => picture();
    public string? iconCardsSieges => picture();
    public string? iconCardsVP => picture();
    public string? tensionIndexIcon => picture();

    /// <summary>The icon of hidden units. Always null, since no file names such a picture.</summary>
    public string? iconHiddenUnit => null;

    void readPictures(Dictionary<string, object?> record)
    {
        foreach (var (_, key) in pictureLines.Append(("", "siegeIcon")))
            if (key != "" && ParserUtil.has(record, key))
                pictures[key] = ParserUtil.getStringFromDict(record, key, "");
    }

    // For each picture its label in the log for developers, and its key in the file.
    static readonly (string label, string key)[] pictureLines =
    [
        ("Image Mountain Pass Battle", "imageMountainPassBattle"),
        ("Image Major River Battle", "imageMajorRiverBattle"),
        ("Image Damaged Unit", "damagedUnitSprite"),
        ("Image Straits Battle", "imageStraitsBattle"),
        ("Image Minor River Battle", "imageMinorRiverBattle"),
        ("Image Mountain Crest Battle", "imageMountainCrestBattle"),
        ("Image Lake Battle", "imageLakeBattle"),
        ("Image Beach Battle", "imageBeachBattle"),
        ("Image Minor Bridge Battle", "imageMinorBridgeBattle"),
        ("Image Major Bridge Battle", "imageMajorBridgeBattle"),
        ("Image No Leader", "noLeaderSprite"),
        ("*Image Texture", "imageTexture"),
        ("Icon Tension", "tensionIndexIcon"),
        ("Icon Combat Unit Aiming", "iconCombatUnitAiming"),
        ("Icon Combat Unit Hit", "iconCombatUnitHit"),
        ("Icon Hidden Unit", ""),
        ("Icon Disbanding Unit", "iconDisbandingUnit"),
        ("Icon Dead Unit", "iconDeadUnit"),
        ("Icon Routed Unit", "iconRoutedUnit"),
        ("Icon Life Point Unit", "iconLifePointUnit"),
        ("Icon Land Combat Unit", "iconLandCombatUnit"),
        ("Icon Naval Combat Unit", "iconWaterCombatUnit"),
        ("Icon Air Combat Unit", "iconAirCombatUnit"),
        ("Icon Support Combat Unit", "iconSupportCombatUnit"),
        ("Icon Load", "iconLoad"),
        ("Icon Unit Weakened", "damagedUnitSprite"),
        ("Icon Transport Unit", "iconTransportUnit"),
        ("Icon Transport Full Unit", "iconTransportFullUnit"),
        ("Icon Transport Half Unit", "iconTransportHalfUnit"),
        ("Icon Siege", "iconSiege"),
        ("Icon Supply Source", "iconSupplySource"),
        ("Icon Supply Source Blocked", "iconSupplySourceBlocked"),
        ("Icon Unsupplied Unit", "iconUnsuppliedUnit"),
        ("Icon Looting", "iconLooting"),
        ("Icon Strategic Structure", "iconStrategicStructure"),
        ("Icon Minor River", "iconMinorRiver"),
        ("Icon Major River", "iconMajorRiver"),
        ("Icon Straits", "iconStraits"),
        ("Icon Mountain Pass", "iconMountainPass"),
        ("Icon Mountain Crest", "iconMountainCrest"),
        ("Icon Lake", "iconLake"),
        ("Icon Battle", "imageBattle"),
        ("Icon Naval Battle", "imageNavalBattle"),
        ("Icon Back Common Unit Stack", "imageBackCommonUnitStack"),
        ("Icon Unit Step", "imageUnitStep"),
        ("Icon Minor Bridge", "iconMinorBridge"),
        ("Icon Major Bridge", "iconMajorBridge"),
        ("Icon Possible Battle", "iconPossibleBattle"),
        ("Icon Beach", "iconBeach"),
        ("Icon Bombed", "iconBombed"),
        ("Icon Road", "iconRoad"),
        ("Icon Trench", "iconTrench"),
        ("Icon Unit Production", "iconUnitProduction"),
        ("Icon Rail Road", "iconRailRoad"),
        ("Icon Structure Port", "portIcon"),
        ("Icon Structure Airport", "airPortIcon"),
        ("Icon Structure Blockade", "blockadeIcon"),
        ("Icon Structure Fortified", "fortifiedIcon"),
        ("Icon Structure Trading Post", "tradingPostIcon"),
        ("Icon Cards Cards", "iconCardsCards"),
        ("Icon Cards End Turn", "iconCardsEndTurn"),
        ("Icon Cards Movements", "iconCardsMovements"),
        ("Icon Cards Combats", "iconCardsCombats"),
        ("Icon Cards Sieges", "iconCardsSieges"),
        ("Icon Cards VP", "iconCardsVP"),
    ];
}
