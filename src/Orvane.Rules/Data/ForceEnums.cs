namespace Orvane.Rules;

public enum DomainType
{
    None,
    Land,
    Sea,
    Air,
    Space,
    All,
}

public enum UnitCategoryType
{
    Combat,
    Leader,
    Support,
}

public enum UnitRoleType
{
    None,
    Cavalry,
    StrategicBomber,
    Artillery,
    Fighter,
    Raider,
    Transport,
}

public enum UnitStatusType
{
    In_Force_Pool,
    On_Map,
    Not_Available,
}

public enum LeaderRankType
{
    None,
    Star_1,
    Star_2,
    Star_3,
    Monarch,
}

public enum LeaderHierarchyType
{
    A,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
    K,
    L,
    M,
    N,
    O,
    P,
    Q,
    R,
    S,
    T,
    U,
    V,
    W,
    X,
    Y,
    Z,
}

public enum TrenchLevelType
{
    None,
    Low,
    Medium,
    High,
}

public enum UnitDamageCause
{
    None,
    Debug,
    Card,
    Combat,
    Overrun,
    LackOfSupply,
    SiegeSurrender,
    StructureOwnerChange,
    VoluntaryDisband,
    DisbandPenalty,
    CannotMoveToOrigin,
    CannotRetreat,
    ReplacedByOther,
}

public enum UnitMovementStatus
{
    None,
    LockMovement,
    UnlockMovement,
}

public enum EmbarkCasesType
{
    Ok,
    NoTransport,
    NoTransportCapacity,
    NotAuthorized,
    NoValidConnection,
}

public enum TransportCasesType
{
    Ok,
    NoTransport,
    NoTransportCapacity,
    NotAuthorized,
}

/// <summary>Yes, no or unknown. Note the order: True is 0 and False is 1.</summary>
public enum TriStateBool
{
    True,
    False,
    Maybe,
}

public enum AnchorInteractionType
{
    None,
    Fusion,
    Load,
}
