namespace Orvane.Rules;

/// <summary>How a computer side rates one region. Updated for every turn.</summary>
public sealed class AI_Region(QV_Region region)
{
    public QV_Region region { get; } = region;
    public int allyCount,
        enemyCount,
        allyPower,
        enemyPower,
        allyMoveRange,
        enemyMoveRange;

    /// <summary>The strength of the enemy troops that could land from this sea region. 0 on land.</summary>
    public int landingPower { get; private set; }

    /// <summary>The number of enemy combat units that could attack from this region, on land or from their ships.</summary>
    public int enemyRegiments { get; private set; }

    /// <summary>Whether all enemies in the region belong to sides that nobody plays. They defend their land, but never leave it.</summary>
    public bool isAtPeace { get; private set; }

    /// <summary>Whether the region belongs to the side. A region without an owner counts as the side's own once its units have been there,
    /// until an enemy comes.</summary>
    public bool isAllied;

    public bool isSupplied;
    public float scoreAlly,
        scoreEnemy,
        scoreAllyNormalized,
        scoreEnemyNormalized;
    public float scoreInfluence,
        scoreTension,
        scoreEasyConquest,
        scoreFlee,
        scoreEnemyIncome,
        scoreScenarioImportance;
    public float scoreAttractorCombatSupport,
        scoreAttractorUnitedFront,
        scoreAttractorTransport;
    public float scoreGlobal;

    internal void count(QV_NationSide side, int mostSteps)
    {
        (allyCount, allyPower, allyMoveRange) = forces(
            region.unitsAllied(side, false),
            region.isAllied(side),
            BattleRole.Attacker,
            mostSteps
        );
        var enemies = enemiesWithTown(side);
        (enemyCount, enemyPower, enemyMoveRange) = forces(new(enemies), region.isEnemy(side), BattleRole.Defender, mostSteps);
        isAtPeace = enemyPower > 0 && enemies.All(unit => GM.sc.players.with(unit.nation) == null);
        landingPower = region.domain == DomainType.Sea ? powerAboard(enemies) : 0;
        enemyRegiments = (region.domain == DomainType.Sea ? enemies.transportedUnits() : enemies).countFor(UnitCategoryType.Combat);
        scoreAlly = scoreEnemy = 0;
        isAllied =
            region.nationSide != null
                ? region.isAllied(side)
                : isAllied && !region.hasEnemyUnit(side, true) || region.hasAlliedUnit(side, true, false);
        isSupplied = region.isSupplied();
        scoreEnemyIncome = isAllied ? 0 : region.income;
        scoreScenarioImportance = region.strategicImportance + region.income;
    }

    static int powerAboard(QV_UnitStack ships) =>
        ships.transportedUnits() is var troops && troops.countFor(UnitCategoryType.Combat) > 0 ? troops.powerIndex(BattleRole.Attacker) : 0;

    /// <summary>The enemies in the region. In a town without walls the land units inside count too, because they defend it.</summary>
    QV_UnitStack enemiesWithTown(QV_NationSide side)
    {
        var open = region.unitsEnemy(side, false);
        if (region.structure is { isFortification: false, unitCount: > 0 } town && !side.contains(town.nation))
            open.addUnit(town.toStack.withMainMoveDomain(DomainType.Land));
        return open;
    }

    (int count, int power, int moveRange) forces(QV_UnitStack units, bool ownsRegion, BattleRole role, int mostSteps)
    {
        if (units.isEmpty)
            return (ownsRegion ? 1 : 0, 0, 0);
        units.removeAll(unit => unit.isSupport || unit.hasModificatorEffect(ModificatorEffectType.UnitIgnoredForBattle));
        var onGround = units.withoutMainMoveDomain(DomainType.Air);
        // Units with unlimited movement can reach every region.
        int range = onGround.isEmpty ? 0 : (int)Math.Min(onGround.moveRange(true), mostSteps);
        return (units.count + (ownsRegion ? 1 : 0), powerOn(region.domain, units, role), range);
    }

    /// <summary>The strength of the units in a region of this domain. Units that belong to another domain, such as ships in port and
    /// aircraft on the ground, count only if the region has no units of this domain.</summary>
    static int powerOn(DomainType domain, QV_UnitStack units, BattleRole role)
    {
        var fighting = units.withMainMoveDomain(domain);
        if (fighting.isEmpty)
            fighting = units;
        return fighting.isEmpty ? 0 : fighting.powerIndex(role);
    }
}
