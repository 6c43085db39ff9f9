namespace Orvane.Rules;

public partial class UnitController : CoreController
{
    public UnitController() { }
    public UnitController(IEnumerable<QV_Unit>? units) => throw new NotImplementedException();
    public IReadOnlyList<QV_Unit> units => throw new NotImplementedException();
    public int count => throw new NotImplementedException();
    public QV_Unit? this[int index] => throw new NotImplementedException();
    public QV_Unit? this[Guid id] => throw new NotImplementedException();
    public QV_Unit? get(Guid id) => throw new NotImplementedException();
    public bool contains(QV_Unit? unit) => throw new NotImplementedException();
    public void add(QV_Unit unit) => throw new NotImplementedException();
    public void reset() => throw new NotImplementedException();
    public QV_UnitStack toStack() => throw new NotImplementedException();
    public QV_UnitStack withDomain(DomainType domain) => throw new NotImplementedException();
    public QV_UnitStack withStatus(UnitStatusType status) => throw new NotImplementedException();
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(side))]
    public QV_UnitStack? withSide(QV_NationSide? side) => throw new NotImplementedException();
    public QV_UnitStack withRole(params ReadOnlySpan<UnitRoleType> roles) => throw new NotImplementedException();
    public QV_UnitStack withoutRole(params ReadOnlySpan<UnitRoleType> roles) => throw new NotImplementedException();
    public QV_UnitStack getMovableUnits(DomainType domain, QV_NationSide? currentSide, bool withModificators) => throw new NotImplementedException();
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(units))]
    public QV_UnitStack? newStack(IEnumerable<QV_Unit>? units) => throw new NotImplementedException();
    public QV_Unit? getTransporter(QV_Unit? unit) => throw new NotImplementedException();
    public void resetMove() => throw new NotImplementedException();
    public void resetPanics() => throw new NotImplementedException();
    public void resetBombing() => throw new NotImplementedException();
    public void resetVirtualLoads() => throw new NotImplementedException();
    public void setSupplied(QV_UnitStackList? stackList, bool state, int turnNumber, int starvationDelay, QV_Region? region) => throw new NotImplementedException();
    public void setSupplied(QV_UnitStack? stack, bool state, int turnNumber, int starvationDelay, QV_Region? region) => throw new NotImplementedException();
    public void setSupplied(QV_Unit? unit, bool state, int turnNumber, int starvationDelay, QV_Region? region) => throw new NotImplementedException();
    public QV_Unit? randomUnit(UnitCategoryType category, DomainType domain, QV_NationSide? side) => throw new NotImplementedException();
    public QV_Unit? randomUnit(UnitRoleType role, DomainType domain, QV_NationSide? side) => throw new NotImplementedException();
    public QV_Unit? randomHeavyUnit(DomainType domain, QV_NationSide? side) => throw new NotImplementedException();
    public QV_Unit? randomMissileUnit(DomainType domain, QV_NationSide? side) => throw new NotImplementedException();
    public QV_Unit? randomSupplyUnit(DomainType domain, QV_NationSide? side) => throw new NotImplementedException();
    public static QV_Unit genericLeader(QV_Nation? nation, DomainType domain, string stamp) => throw new NotImplementedException();
    public static QV_UnitStack dummyStack(QV_Nation? nation, DomainType moveAtkDomain, int count) => throw new NotImplementedException();
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(u))]
    public static QV_Unit? dummyUnit(QV_Unit? u, DomainType atkDomain) => throw new NotImplementedException();
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(u))]
    public static QV_Unit? dummyUnit(QV_Unit? u) => throw new NotImplementedException();

    public void hitUnit(QV_Unit? unit, UnitDamageCause cause, Guid contextEntityId, int count) => throw new NotImplementedException();
    public void hitStack(QV_UnitStack? unitStack, UnitDamageCause cause, Guid contextEntityId, int count) => throw new NotImplementedException();
    public void killUnit(QV_Unit? unit, UnitDamageCause cause, Guid contextEntityId) => throw new NotImplementedException();
    public void killStack(QV_UnitStack? unitStack, UnitDamageCause cause, Guid contextEntityId) => throw new NotImplementedException();
    public void manageDeadUnit(QV_Unit? unit, UnitDamageCause cause, Guid contextEntityId) => throw new NotImplementedException();
    // One record for each unit hit; null when there is nothing to distribute.
    public List<CardUnitDamage>? distributeHits(QV_UnitStack? unitStack, UnitDamageCause cause, Guid contextEntityId, int hits, LossDistribution rule) => throw new NotImplementedException();
    public void eliminateCombatUnits(QV_UnitStack? unitStack, UnitDamageCause cause, Guid contextEntityId, int toKill, LossDistribution rule) => throw new NotImplementedException();
    public void manageDeadLeaders(ScenarioController? sc, QV_UnitStack? stack, QV_Region? region, QV_Structure? structure) => throw new NotImplementedException();
    public void manageDeadLeader(ScenarioController? sc, QV_Unit? leader, QV_Region? region, QV_Structure? structure) => throw new NotImplementedException();
    public void sendNewLeaderToCapital(ScenarioController? sc, QV_NationSide? leaderSide, QV_Unit? newLeader) => throw new NotImplementedException();
    public void removeDeadLeaderFromTransporter(QV_Unit? leader) => throw new NotImplementedException();
}
