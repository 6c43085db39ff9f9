namespace Orvane.Rules;

public enum SoundType
{
    SOUND_FX,
    SOUND_MUSIC,
    SOUND_AMBIENT,
    SOUND_UI,
}

public enum VisualFXType
{
    None,
    Creation_Scale_A,
    Dust_A,
    Destruction_A,
    Fusion_A,
    DCA_Explosion_A,
    Blink_A,
}

/// <summary>The shape of the pointer. The animated shapes must stay the last ones: see `InputManager.isAnimatedCursor`.</summary>
public enum CursorType
{
    None,
    Standard,
    Information,
    Valid,
    Refuse,
    Forbidden,
    Siege,
    Enter,
    Attack,
    Production,
    Fusion,
    Crush,
    Wait,
    Loading,
}

public enum MsBoxType
{
    INFO,
    WARNING,
    ERROR,
    QUESTION,
    BLOCKING,
}

public enum SelectionModeType
{
    Undefined,
    Main,
    Alternative,
    SecondAlternative,
}

public enum UserActionEventType
{
    None,
    UnitMoved,
    UnitPurchased,
    CardPurchased,
    ReplacementPurchased,
    CardPlayed,
}

public enum UIHighlightableElement
{
    None,
    CardBuyButton,
    ReplacementBuyButton,
    PurchasableUnit,
    MobileUnit,
}

public enum UIHighlightPathEndpoint
{
    RegionCenter,
    FreeStackAnchor,
    SpecifiedUnit,
}

public enum StoreProductType
{
    Scenario,
    Pack,
}

public enum StoreProductDLState
{
    None,
    DownloadQueued,
    Downloading,
}

public enum StoreSortType
{
    None,
    Date,
    Price,
    Name,
    Owned,
    Installed,
    UpdateAvailable,
    New,
}

public enum StoreProductCategory
{
    Product_None,
    Product_Ancient,
    Product_Medieval,
    Product_Classical,
    Product_Napoleonic,
    Product_CivilWar,
    Product_Industrial,
    Product_WorldWars,
    Product_Modern,
    Product_MyScenarios,
    Product_All,
}
