namespace Orvane.Rules;

/// <summary>The state of one battle between two sides, in one region and domain: the units, the round and step, the damage still to be
/// taken and the modifiers. None of it is saved.</summary>
public partial class BattleController : IModificator
{
    readonly ScenarioController sc;

    public BattleSide attacker { get; }
    public BattleSide defender { get; }

    public DomainType domain { get; }
    public QV_Region? region { get; }
    public QV_Terrain? terrain => region?.terrain;

    /// <summary>The connection that the attackers used. Null when they came by air.</summary>
    public RegionConnection? regionConnection { get; }

    public BattleType currentBattleType { get; }
    public BattlePhaseType currentBattlePhase { get; private set; }

    /// <summary>The number of the round, from 1. It is 0 until the first round begins.</summary>
    public int round { get; private set; }
    public int maxRound { get; private set; }

    /// <summary>Whether human players at this device play both sides.</summary>
    public bool hotSeatBattle { get; }

    public bool retreatWithoutBattle { get; private set; }

    /// <summary>The side whose leader a card has just replaced.</summary>
    public BattleRole changedLeaderRole { get; set; }

    /// <summary>Prepares the battle in the region that was chosen last, between the current player and the enemies there.</summary>
    public BattleController(ScenarioController sc)
        : this(sc, onlyToJudge: false) { }

    BattleController(ScenarioController sc, bool onlyToJudge)
        : this(
            sc,
            sc.regions.lastBattleRegion?.unitsAllied(sc.players.current?.nationSide, false),
            sc.regions.lastBattleRegion?.unitsEnemy(sc.players.current?.nationSide, false),
            sc.regions.lastBattleRegion,
            sc.regions.lastBattleRegion?.domain ?? DomainType.None,
            isBombing: false,
            onlyToJudge
        ) { }

    /// <summary>Prepares a battle between two stacks. The stacks themselves are not changed: leaders and aircraft join copies of
    /// them.</summary>
    public BattleController(
        ScenarioController sc,
        QV_UnitStack? attackers,
        QV_UnitStack? defenders,
        QV_Region? region,
        DomainType domain,
        bool isBombing
    )
        : this(sc, attackers, defenders, region, domain, isBombing, onlyToJudge: false) { }

    BattleController(
        ScenarioController sc,
        QV_UnitStack? attackers,
        QV_UnitStack? defenders,
        QV_Region? region,
        DomainType domain,
        bool isBombing,
        bool onlyToJudge
    )
    {
        (this.sc, this.region, this.domain) = (sc, region, domain);
        attacker = new(sc, attackers, domain);
        defender = new(sc, defenders, domain);
        if (domain != DomainType.Air)
            attacker.units.removeAll(unit => unit.isBombing != isBombing);

        // In a bombing no aircraft take off to join the battle, because bombs only hit what is in the region.
        if (!isBombing)
            joinAircraft();
        noteEngaged();
        currentBattleType = typeOfBattle(defenders);

        // A region without an owner can be bombed, but not fought for.
        if (attacker.units.nation == null || defender.units.isEmpty || defender.units.nation == null && !isBombing)
        {
            currentBattlePhase = BattlePhaseType.LeaderLoss;
            return;
        }

        // Find the connection that the attackers used before generic leaders are added, because these have not moved along any connection.
        regionConnection = region?.connectionWith(attacker.units.withoutMainMoveDomain(DomainType.Air).lastMovementPathPreLastItem());
        if (!onlyToJudge)
            provideLeaders();
        maxRound = SharedData.combatMaxRoundCount(domain, sc.current);
        updateCombatUnits(withPanicked: false);
        attacker.initialSteps = attacker.units.withCategory(UnitCategoryType.Combat).stepCount;
        defender.initialSteps = defender.units.withCategory(UnitCategoryType.Combat).stepCount;
        if (!hasFighters(attacker.units) || !hasFighters(defender.units))
            currentBattlePhase = BattlePhaseType.Death;

        hotSeatBattle = sc.isLocalHuman(attacker.player) && sc.isLocalHuman(defender.player);
        attacker.initialFighters = defender.initialFighters = -1;
        if (!onlyToJudge)
            updateSideModificators();
    }

    /// <summary>Creates a battle that is not fought. It only serves to check which cards can be played, so no unit gets a
    /// modifier.</summary>
    public static BattleController toJudgeCards(ScenarioController sc) => new(sc, onlyToJudge: true);

    /// <summary>Creates a battle that is not fought. It only serves to show who would fight, with the aircraft that join each side, so no
    /// unit gets a modifier.</summary>
    public static BattleController toForesee(ScenarioController sc, QV_UnitStack attackers, QV_UnitStack defenders, QV_Region region) =>
        new(sc, attackers, defenders, region, region.domain, isBombing: false, onlyToJudge: true);

    static bool hasFighters(QV_UnitStack units) => !units.withCategory(UnitCategoryType.Combat).withoutIgnoredForBattle().isEmpty;

    BattleType typeOfBattle(QV_UnitStack? defenders) =>
        domain switch
        {
            DomainType.Sea => BattleType.Naval,
            DomainType.Land => BattleType.Ground,
            DomainType.Air when defenders?.hasAntiAircraft() == true => BattleType.AerialAAInterception,
            DomainType.Air when defender.units.hasAirInterceptor(true, false) || attacker.units.hasAirInterceptor(true, false) =>
                BattleType.AerialInterceptorInterception,
            DomainType.Air when attacker.units.canAttackOn(DomainType.Land, DomainType.Air) => BattleType.AerialBombing,
            _ => BattleType.None,
        };

    void provideLeaders()
    {
        foreach (var role in bothRoles)
            if (this[role].leader == null)
                this[role].units.addUnit(UnitController.genericLeader(this[role].units.nation, domain, sc.current?.imageNoLeader ?? ""));
    }

    // Which aircraft can join depends on the domains of the units in the battle. Aircraft that join may let others join too, so there is a
    // second pass.
    void joinAircraft()
    {
        for (int pass = 0; pass < 2; pass++)
        {
            var (attacking, defending) = (attacker.units.mainMoveDomains, defender.units.mainMoveDomains);
            if (domain == DomainType.Land)
                joinFromStructure(attacking, defending);
            else if (domain == DomainType.Sea)
            {
                joinFromCarriers(attacker.units, defending);
                joinFromCarriers(defender.units, attacking);
            }
            if (attacker.units.mainMoveDomains.Count == attacking.Count && defender.units.mainMoveDomains.Count == defending.Count)
                return;
        }
    }

    void joinFromStructure(List<DomainType> attacking, List<DomainType> defending)
    {
        if (region?.structure is not { } structure)
            return;
        if (attacker.player?.nationSide?.contains(structure.nation) == true)
            attacker.units.addUnit(readyAircraft(structure.toStack, defending));
        else if (defender.player?.nationSide?.contains(structure.nation) == true)
            defender.units.addUnit(readyAircraft(structure.toStack, attacking));
    }

    static void joinFromCarriers(QV_UnitStack fleet, List<DomainType> enemies)
    {
        foreach (var carrier in fleet.aircraftCarrierUnits())
            if (carrier.transportedUnits is { isEmpty: false } aboard)
                fleet.addUnit(readyAircraft(aboard, enemies));
    }

    static QV_UnitStack readyAircraft(QV_UnitStack units, List<DomainType> enemies) =>
        units.withMainMoveDomain(DomainType.Air).withCombatDomain(enemies, canFight: true).withoutMoveLocked();
}
