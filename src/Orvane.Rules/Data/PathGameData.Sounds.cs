namespace Orvane.Rules;

// Sounds of the screens and of the map that ship with the game. Their paths have no extension and always use "/".
public static partial class PathGameData
{
    public const string soundClick = "Sounds/Interface/Click";
    public const string soundChoose = "Sounds/Interface/Choose";
    public const string soundCancel = "Sounds/Interface/Cancel";
    public const string soundRefused = "Sounds/Interface/Refused";
    public const string soundOpen = "Sounds/Interface/Open";
    public const string soundClose = "Sounds/Interface/Close";
    public const string soundAlert = "Sounds/Interface/Alert";
    public const string soundMessage = "Sounds/Interface/Message";
    public const string soundBanner = "Sounds/Interface/Banner";
    public const string soundTensionRises = "Sounds/Interface/Tension_Rises";
    public const string soundTensionFalls = "Sounds/Interface/Tension_Falls";
    public const string soundGold = "Sounds/Interface/Gold";
    public const string soundRepair = "Sounds/Interface/Repair";
    public const string soundSupply = "Sounds/Interface/Supply";
    public const string soundDice = "Sounds/Interface/Dice";
    public const string soundCardDrawn = "Sounds/Interface/Card_Drawn";
    public const string soundCardPlayable = "Sounds/Interface/Card_Playable";
    public const string soundCardPlayed = "Sounds/Interface/Card_Played";
    public const string soundCardDiscarded = "Sounds/Interface/Card_Discarded";
    public const string soundCardLifted = "Sounds/Interface/Card_Lifted";
    public const string soundCardLowered = "Sounds/Interface/Card_Lowered";

    public const string soundBattleBegins = "Sounds/Battle/Begins";
    public const string soundBattleWon = "Sounds/Battle/Won";
    public const string soundBattleLost = "Sounds/Battle/Lost";
    public const string soundSideRouted = "Sounds/Battle/Rout";
    public const string soundPursuit = "Sounds/Battle/Pursuit";
    public const string soundPursuitAtSea = "Sounds/Battle/Pursuit_At_Sea";
    public const string soundBombs = "Sounds/Default/bombs";
    public const string soundLeaderKilled = "Sounds/Battle/Leader_Killed";
    public const string soundLeaderWounded = "Sounds/Battle/Leader_Wounded";
    public const string soundSiegeWon = "Sounds/Battle/Siege_Won";
    public const string soundSiegeFailed = "Sounds/Battle/Siege_Failed";

    public const string soundBreakthroughStarts = "Sounds/OGG/Jingles_OGG/battle_breakthrough_02";
    public const string soundBreakthroughRegionSelected = "Sounds/OGG/SFX_OGG/battle_breakthrough_target_selected";
    public const string soundUnitPanic = "Sounds/Default/Generic/Unit_Panic";
    public const string soundUnitWound = "Sounds/Default/Generic/Unit_Wound";
    public const string soundUnitDeath = "Sounds/Default/Generic/Unit_Death";
    public const string soundMovementTrain = "Sounds/Default/Generic/AMB_Map_Railroad_Movement";
}
