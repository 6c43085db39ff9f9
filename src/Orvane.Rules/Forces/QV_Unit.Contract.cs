namespace Orvane.Rules;

public partial class QV_Unit
{
    public QV_Unit() => throw new NotImplementedException();
    public QV_Unit(Guid id) => throw new NotImplementedException();

    public void addCombatDomain(DomainType domain, int atkFactor, int defFactor, bool canFight, bool isLeader) => throw new NotImplementedException();
    public void addCombatDomainAltered(DomainType domain, int atkFactor, int defFactor, bool canFight, bool isLeader) => throw new NotImplementedException();
    public void addDefenseDomain(DomainType domain, int defFactor) => throw new NotImplementedException();
    public void addDefenseDomainAltered(DomainType domain, int defFactor) => throw new NotImplementedException();
    public void removeCombatDomain(DomainType domain) => throw new NotImplementedException();
    public void removeCombatDomainAltered(DomainType domain) => throw new NotImplementedException();
    public bool pHasCombatDomain(DomainType domain) => throw new NotImplementedException();
    public bool pHasCombatDomainAltered(DomainType domain) => throw new NotImplementedException();
    public bool hasCombatDomain(DomainType domain) => throw new NotImplementedException();
    public bool hasCombatDomain(DomainType domain, bool canFight) => throw new NotImplementedException();
    public bool hasSingleCombatDomain(DomainType domain) => throw new NotImplementedException();
    public bool hasSeveralCombatDomains => throw new NotImplementedException();
    public bool canFightInDomain(DomainType domain) => throw new NotImplementedException();
    public bool canFightInDomain(IReadOnlyList<DomainType>? domains) => throw new NotImplementedException();
    public bool isLeaderInDomain(DomainType domain) => throw new NotImplementedException();
    public bool hasDifferentAtkDefValues(DomainType domain) => throw new NotImplementedException();
    public List<DomainType>? combatDomains() => throw new NotImplementedException();
    public List<DomainType>? combatDomains(bool canFight) => throw new NotImplementedException();
    public List<DomainType>? leadingDomains() => throw new NotImplementedException();
    public DomainType firstCanFightCombatDomain() => throw new NotImplementedException();
    public int combatFactor(DomainType domain, BattleRole battleRole, bool withBonus) => throw new NotImplementedException();
    public int moral(bool withBonus) => throw new NotImplementedException();
    public int powerIndex(DomainType domain, BattleRole battleRole) => throw new NotImplementedException();
    public float powerRatio(DomainType domain, BattleRole battleRole, QV_Unit? unit) => throw new NotImplementedException();
    public bool isElite => throw new NotImplementedException();
    public int shotsMax => throw new NotImplementedException();
    public bool canShoot() => throw new NotImplementedException();
    public void fire() => throw new NotImplementedException();
    public void resetShoot() => throw new NotImplementedException();
    public bool canBreakthrough => throw new NotImplementedException();
    public bool canAccompanyBreakthrough => throw new NotImplementedException();
    public void setNoHit(bool enable, GamePhaseType phase, bool removable) => throw new NotImplementedException();
    public bool canBeHit => throw new NotImplementedException();
    public void removeBattleSpecificCFModificators() => throw new NotImplementedException();

    public void addMoveDomain(DomainType type, bool setMain) => throw new NotImplementedException();
    public void removeMoveDomain(DomainType type) => throw new NotImplementedException();
    public List<DomainType>? moveDomains() => throw new NotImplementedException();
    public bool hasMoveDomain(DomainType domain) => throw new NotImplementedException();
    public bool hasMoveDomain(IReadOnlyList<DomainType>? domains) => throw new NotImplementedException();
    public bool hasSingleMoveDomain(DomainType domain) => throw new NotImplementedException();
    public double moveRange(bool withModificators) => throw new NotImplementedException();
    public bool isMoveLocked => throw new NotImplementedException();
    public void moved(double moveRange) => throw new NotImplementedException();
    public void emptyMove() => throw new NotImplementedException();
    public void resetMove() => throw new NotImplementedException();
    public bool hasMoved => throw new NotImplementedException();
    public bool canMove() => throw new NotImplementedException();
    bool canFly { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public bool mustReturnToBase => throw new NotImplementedException();
    public bool canGoBombing() => throw new NotImplementedException();
    public void setBombing(bool state) => throw new NotImplementedException();
    public void addLastMovementPath(QV_Region? region) => throw new NotImplementedException();
    public void addLastMovementPath(QV_RegionList? regions) => throw new NotImplementedException();
    public void resetLastMovementPath() => throw new NotImplementedException();
    public QV_Region? previousRegion => throw new NotImplementedException();
    public bool isLastMovementPath(QV_RegionList? path) => throw new NotImplementedException();

    public int transportedCount => throw new NotImplementedException();
    public QV_Unit? transportedUnitAt(int index) => throw new NotImplementedException();
    public int transportedCost => throw new NotImplementedException();
    public int freeTransportCapacity => throw new NotImplementedException();
    public bool isTransport => throw new NotImplementedException();
    public void addVirtualLoad(int load) => throw new NotImplementedException();
    public void clearVirtualLoad() => throw new NotImplementedException();
    public bool willBeTransportExcessLoad(QV_Unit unit) => throw new NotImplementedException();
    public bool willBeTransportExcessLoad(QV_UnitStack stack) => throw new NotImplementedException();
    public void addTransportableDomain(DomainType type) => throw new NotImplementedException();
    public void removeTransportableDomain(DomainType type) => throw new NotImplementedException();
    public List<DomainType>? transportableDomains() => throw new NotImplementedException();
    public void addTransportableInDomain(DomainType type) => throw new NotImplementedException();
    public void removeTransportableInDomain(DomainType type) => throw new NotImplementedException();
    public List<DomainType>? transportableInDomains() => throw new NotImplementedException();
    public bool canTransport(DomainType domain) => throw new NotImplementedException();
    public bool canTransport(IReadOnlyList<DomainType>? domains) => throw new NotImplementedException();
    public bool canTransport(QV_Unit? unit) => throw new NotImplementedException();
    public bool canTransport(QV_UnitStack? stack) => throw new NotImplementedException();
    public bool canBeTransportedBy(DomainType domain) => throw new NotImplementedException();
    public bool canBeTransportedBy(IReadOnlyList<DomainType>? domains) => throw new NotImplementedException();
    public bool canBeTransportedBy(QV_Unit transporter) => throw new NotImplementedException();
    public bool isUntransportable(QV_Unit unit) => throw new NotImplementedException();
    public void addUntransportableUnit(QV_Unit? unit) => throw new NotImplementedException();
    public bool removeUntransportableUnit(QV_Unit? unit) => throw new NotImplementedException();
    public bool addTransportedUnit(QV_Unit? unit) => throw new NotImplementedException();
    // Loads what it can carry and returns the units refused.
    public QV_UnitStack addTransportedUnit(QV_UnitStack? stack) => throw new NotImplementedException();
    public void removeTransportedUnit(QV_Unit? unit) => throw new NotImplementedException();
    public void unloadTransportedUnits() => throw new NotImplementedException();
    QV_Unit? lastTransporter { get => lastHost as QV_Unit; set => lastHost = value; }
    QV_Structure? lastStructure { get => lastHost as QV_Structure; set => lastHost = value; }
    public RegionAnchorType lastHostType => throw new NotImplementedException();
    public bool insideHost => throw new NotImplementedException();
    public void removeFromHost() => throw new NotImplementedException();

    public bool isDead => throw new NotImplementedException();
    public bool isFullHealth => throw new NotImplementedException();
    public bool isWeakened => throw new NotImplementedException();
    public void takeHit(int count) => throw new NotImplementedException();
    public void refillSteps(int steps) => throw new NotImplementedException();
    public void refillMaxSteps() => throw new NotImplementedException();
    public void undoRefillMaxSteps() => throw new NotImplementedException();
    public void setAltered() => throw new NotImplementedException();
    public void fillMaxSteps() => throw new NotImplementedException();
    public void setMaxSteps(int steps) => throw new NotImplementedException();
    public void setSteps(int steps) => throw new NotImplementedException();
    public void setDead(bool dead) => throw new NotImplementedException();
    public void updatePoolStatus() => throw new NotImplementedException();
    public void reset() => throw new NotImplementedException();
    public bool isJustWoundedLeader => throw new NotImplementedException();
    public bool canPanic() => throw new NotImplementedException();
    public void setOnPanic(bool state) => throw new NotImplementedException();
    public bool isSupplied() => throw new NotImplementedException();
    public void setSupplied(bool state, int currentTurn, int starvationDelay, out bool unitDies) => throw new NotImplementedException();
    public int lifeExpectancy(int currentTurn, int unsuppliedSurvival) => throw new NotImplementedException();

    public void addModificator(Modificator modificator) => throw new NotImplementedException();
    public void addModificators(ModificatorList? list) => throw new NotImplementedException();
    public void removeModificator(Modificator modificator, bool force) => throw new NotImplementedException();
    public void removeModificators(ModificatorList? list, bool force) => throw new NotImplementedException();
    public void removeModificators(Guid id, bool force) => throw new NotImplementedException();
    public void removeModificators(ModificatorEffectType effectType, bool force) => throw new NotImplementedException();
    public void removeModificators(GamePhaseType phase, bool force) => throw new NotImplementedException();
    public ModificatorList getModificators() => throw new NotImplementedException();
    public ModificatorList withModificatorEffect(ModificatorEffectType effect) => throw new NotImplementedException();
    public bool hasModificatorEffect(ModificatorEffectType effect) => throw new NotImplementedException();
    public int modificatorCount => throw new NotImplementedException();
    public ModificatorList modificatorList => throw new NotImplementedException();
    public void resetModificators() => throw new NotImplementedException();
    bool hidden { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public bool isEntrenched() => throw new NotImplementedException();
    public TrenchLevelType entrenchedLevel() => throw new NotImplementedException();
    public void setEntrenched(bool state) => throw new NotImplementedException();
    bool searchBonus { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    bool siegeBonus { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public BasicResources productionCost => throw new NotImplementedException();
    public bool hasValueForOwner => throw new NotImplementedException();
    public bool hasVPValue => throw new NotImplementedException();
    public bool hasTreasuryValue => throw new NotImplementedException();
    public bool hasResourcesValue => throw new NotImplementedException();

    public void updateIdModels(ScenarioController? sc) => throw new NotImplementedException();
    public string log() => throw new NotImplementedException();
}
