using System.Numerics;

namespace Orvane.Rules;

/// <summary>One unit of a nation: its definition from the scenario, and its current state. UnitController owns all units. Stacks, slots
/// and structures only refer to them.</summary>
public partial class QV_Unit : QV_CoreModel
{
    public QV_Nation? nation { get; set; }

    /// <summary>The transporter or structure that the unit entered last. Stays set after the unit has left.</summary>
    public QV_CoreModel? lastHost { get; set; }
    public bool insideStructure { get; set; }
    public bool insideTransport { get; set; }

    /// <summary>The name to show where there is little room. If the unit has no short name, this is its full name.</summary>
    public string shortName
    {
        get => field == "" ? name : field;
        set;
    } = "";
    public string description { get; set; } = "";
    public UnitCategoryType category { get; set; }
    public UnitRoleType role { get; set; }
    public LeaderRankType leaderRank { get; set; }
    public LeaderHierarchyType leaderHierarchy { get; set; }
    public bool isGenericLeader { get; set; }

    public int pMoralFactor { get; set; }
    public int pMoralFactorAltered { get; set; }
    public double pMoveRange { get; set; }
    public double pMoveRangeAltered { get; set; }
    public bool infiniteMovement { get; set; }

    public int stepsMax { get; set; } = 1;
    public int stepsCurrent { get; set; } = 1;

    /// <summary>The number of strength points before the last refill, or -1 if there is none to undo.</summary>
    public int stepsBeforeRefill { get; set; } = -1;
    public bool isInPanic { get; set; }
    public bool isInProduction { get; set; }
    public bool isBombing { get; set; }

    /// <summary>Whether the unit is on the map, in the force pool or not available. Setting this to On_Map also brings the units aboard
    /// onto the map.</summary>
    public UnitStatusType poolStatus
    {
        get;
        set
        {
            field = value;
            if (value == UnitStatusType.On_Map)
                transportedUnits?.setPoolStatus(value);
        }
    } = UnitStatusType.In_Force_Pool;

    public int shotsFired { get; set; }
    public int damagePerHit { get; set; }
    public int damageIfPanic { get; set; }
    public bool successAttackIsPanic { get; set; }
    public bool successAttackIsLoss { get; set; }
    public bool destroyAfterAttack { get; set; }
    public bool keepCamouflageOnAttack { get; set; }

    public bool pIsElite { get; set; }
    public bool isGuard { get; set; }
    public bool isBunker { get; set; }
    public bool isStealth { get; set; }
    public bool isSubmarine { get; set; }
    public bool isAntiSubmarine { get; set; }
    public bool isHeavy { get; set; }
    public bool isAntiHeavy { get; set; }
    public bool isAntiCavalry { get; set; }
    public bool isMissile { get; set; }
    public bool isHelicopter { get; set; }
    public bool isElectronicWarfare { get; set; }
    public bool isAntiAircraft { get; set; }
    public bool isAircraftCarrier { get; set; }
    public bool isAirInterceptor { get; set; }
    public bool isNavalInterceptor { get; set; }
    public bool isAmphibious { get; set; }
    public bool isDecoy { get; set; }
    public bool hasCamouflage { get; set; }
    public bool canBeDropped { get; set; }
    public bool pCanFly { get; set; }
    public bool pCanBreakthrough { get; set; }
    public bool pCanBreakthroughAltered { get; set; }
    public bool pCanAccompanyBreakthrough { get; set; }

    public bool isSupply { get; set; }
    public bool isSupplyDependant { get; set; }
    public int maintenanceCostReduction { get; set; }
    public bool canBeBought { get; set; }
    public bool produceEverywhere { get; set; }
    public BasicResources? pProductionCost { get; set; }
    public int onKilledVPLoss { get; set; }
    public int onKilledGoldLoss { get; set; }
    public int onSurvivalVPGain { get; set; }
    public List<UnitEliminationGains>? killerSideGains { get; set; }

    public DomainType mainMoveDomain { get; set; }
    public List<DomainType>? pMoveDomains { get; set; }
    public List<LocomotionType>? authorizedLocomotion { get; set; }
    public List<CombatDomainInfos>? pCombatDomains { get; set; }
    public List<CombatDomainInfos>? pCombatDomainsAltered { get; set; }
    public QV_RegionList? lastMovementPath { get; set; }

    public int transportCapacity { get; set; }
    public int transportCost { get; set; } = 1;

    /// <summary>The load that is reserved on this transporter while a move is planned.</summary>
    public int virtualLoad { get; set; }
    public List<DomainType>? pTransportableDomains { get; set; }
    public List<DomainType>? pTransportableInDomains { get; set; }
    public QV_UnitStack? pUntransportableUnits { get; set; }

    /// <summary>The units that this unit carries. Null once the last one has left.</summary>
    public QV_UnitStack? transportedUnits { get; set; } = new();

    /// <summary>The unit that takes this one's place when a card converts it or, for a leader, when it dies.</summary>
    public QV_Unit? convertInto { get; set; }

    /// <summary>A position on the map. Only the developers' console shows it.</summary>
    public Vector3 position { get; set; }

    public string stamp { get; set; } = "";
    public string unitGuardEliteIcon { get; set; } = "";
    public string unitHeavyIcon { get; set; } = "";
    public string unitSuicideIcon { get; set; } = "";
    public string unitRoleIcon { get; set; } = "";
    public string? unitInfoIcon { get; set; }
    public List<string>? deathSounds { get; set; }
    public List<string>? fightSounds { get; set; }
    public List<string>? moveSounds { get; set; }
    public List<string>? panicSounds { get; set; }

    public bool isLeader => category == UnitCategoryType.Leader;
    public bool isCombat => category == UnitCategoryType.Combat;
    public bool isSupport => category == UnitCategoryType.Support;

    public bool hasStatus(UnitStatusType status) => poolStatus == status;

    /// <summary>Whether the unit has at most half of its strength points left, rounded up. Combat units then fight and move with their
    /// altered values.</summary>
    public bool isAltered => stepsMax >= 2 && stepsCurrent >= 1 && stepsCurrent <= (stepsMax + 1) / 2;
    bool usesAltered => category == UnitCategoryType.Combat && isAltered;

    public int currentMoralFactor => usesAltered ? pMoralFactorAltered : pMoralFactor;
    public double currentMoveRange => usesAltered ? pMoveRangeAltered : pMoveRange;
    public bool currentCanBreakthrough => usesAltered ? pCanBreakthroughAltered : pCanBreakthrough;
    public List<CombatDomainInfos>? currentCombatDomains =>
        pCombatDomainsAltered is { Count: > 0 } && usesAltered ? pCombatDomainsAltered : pCombatDomains;

    public void setElite(bool state) => pIsElite = state;

    public void setInProduction(bool state) => isInProduction = state;

    public void setMoral(int moral) => pMoralFactor = pMoralFactorAltered = moral;

    public override string ToString() => $"[CoreModel: id={id}, name={name} category={category} role={role}]";
}
