namespace Orvane.Rules;

/// The state of one battle between two sides in a region, in one domain: who fights, in which round and step, what is
/// still to be suffered, and the modifiers placed for it. Nothing of it is saved.
public partial class BattleController : IModificator
{
    readonly ScenarioController sc;

    /// Every unit of the side, with the aircraft that joined it and a generic leader when it had none.
    public QV_UnitStack attackerPlayerUnits { get; }
    public QV_UnitStack defenderPlayerUnits { get; }

    /// Those of them that fight now.
    public QV_UnitStack? attackerPlayerCombatUnits { get; private set; }
    public QV_UnitStack? defenderPlayerCombatUnits { get; private set; }

    /// None for a nation that nobody plays: the computer chooses for it, and it plays no cards.
    public QV_Player? attackerPlayer { get; }
    public QV_Player? defenderPlayer { get; }

    public DomainType domain { get; }
    public QV_Region? region { get; }
    public QV_Terrain? terrain => region?.terrain;

    /// The way by which the attackers came; none when they came by air.
    public RegionConnection? regionConnection { get; }

    public BattleType currentBattleType { get; }
    public BattlePhaseType currentBattlePhase { get; private set; }

    /// 0 before the first round.
    public int round { get; private set; }
    public int maxRound { get; private set; }

    /// Who could fight at the beginning; -1 until the forces are counted.
    public int attackerInitialCUCount { get; private set; }
    public int defenderInitialCUCount { get; private set; }

    /// Of those, the units that move by land or by sea.
    public int attackerInitialNotAirCUCount { get; private set; }
    public int defenderInitialNotAirCUCount { get; private set; }

    public int attackerCUInitialSteps { get; private set; }
    public int defenderCUInitialSteps { get; private set; }

    /// Both sides are people at this device.
    public bool hotSeatBattle { get; }

    /// A side left before a shot was fired.
    public bool retreatWithoutBattle { get; private set; }

    /// The side whose leader a card has just replaced.
    public BattleRole changedLeaderRole { get; set; }

    /// The battle of the region last chosen, between the current player and the enemies there.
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

    /// The stacks given stay as they are: leaders and aircraft join copies.
    public BattleController(
        ScenarioController sc,
        QV_UnitStack? attacker,
        QV_UnitStack? defender,
        QV_Region? region,
        DomainType domain,
        bool isBombing
    )
        : this(sc, attacker, defender, region, domain, isBombing, onlyToJudge: false) { }

    BattleController(
        ScenarioController sc,
        QV_UnitStack? attacker,
        QV_UnitStack? defender,
        QV_Region? region,
        DomainType domain,
        bool isBombing,
        bool onlyToJudge
    )
    {
        (this.sc, this.region, this.domain) = (sc, region, domain);
        attackerPlayerUnits = new(attacker);
        if (domain != DomainType.Air)
            attackerPlayerUnits.removeAll(unit => unit.isBombing != isBombing);
        defenderPlayerUnits = new(defender);
        attackerPlayer = sc.players.with(attacker?.nation);
        defenderPlayer = sc.players.with(defender?.nation);

        // Bombs fall on what stands in the region, not on aircraft that could take off.
        if (!isBombing)
            joinAircraft();
        noteEngaged();
        currentBattleType = typeOfBattle(defender);

        // What has no owner can be bombed, but not fought.
        if (attackerPlayerUnits.nation == null || defenderPlayerUnits.isEmpty || defenderPlayerUnits.nation == null && !isBombing)
        {
            currentBattlePhase = BattlePhaseType.LeaderLoss;
            return;
        }

        // Asked before the leaders are provided: those have come by no way at all.
        regionConnection = region?.connectionWith(attackerPlayerUnits.withoutMainMoveDomain(DomainType.Air).lastMovementPathPreLastItem());
        if (!onlyToJudge)
            provideLeaders();
        maxRound = SharedData.combatMaxRoundCount(domain, sc.current);
        updateCombatUnits(withPanicked: false);
        attackerCUInitialSteps = attackerPlayerUnits.withCategory(UnitCategoryType.Combat).stepCount;
        defenderCUInitialSteps = defenderPlayerUnits.withCategory(UnitCategoryType.Combat).stepCount;
        if (!hasFighters(attackerPlayerUnits) || !hasFighters(defenderPlayerUnits))
            currentBattlePhase = BattlePhaseType.Death;

        hotSeatBattle = sc.isLocalHuman(attackerPlayer) && sc.isLocalHuman(defenderPlayer);
        attackerInitialCUCount = defenderInitialCUCount = -1;
        if (!onlyToJudge)
            updateSideModificators();
    }

    /// The battle of the region last chosen, only to see which cards fit it: nothing is placed on any unit.
    public static BattleController toJudgeCards(ScenarioController sc) => new(sc, onlyToJudge: true);

    static bool hasFighters(QV_UnitStack units) => !units.withCategory(UnitCategoryType.Combat).withoutIgnoredForBattle().isEmpty;

    BattleType typeOfBattle(QV_UnitStack? defender) =>
        domain switch
        {
            DomainType.Sea => BattleType.Naval,
            DomainType.Land => BattleType.Ground,
            DomainType.Air when defender?.hasAntiAircraft() == true => BattleType.AerialAAInterception,
            DomainType.Air when defenderPlayerUnits.hasAirInterceptor(true, false) || attackerPlayerUnits.hasAirInterceptor(true, false) =>
                BattleType.AerialInterceptorInterception,
            DomainType.Air when attackerPlayerUnits.canAttackOn(DomainType.Land, DomainType.Air) => BattleType.AerialBombing,
            _ => BattleType.None,
        };

    void provideLeaders()
    {
        foreach (var role in bothRoles)
            if (combatLeader(role, false, true) == null)
                engaged(role).addUnit(UnitController.genericLeader(engaged(role).nation, domain, sc.current?.imageNoLeader ?? ""));
    }

    // Whoever joins may bring a domain that lets others join, so there is a second pass.
    void joinAircraft()
    {
        for (int pass = 0; pass < 2; pass++)
        {
            var (attacking, defending) = (attackerPlayerUnits.mainMoveDomains, defenderPlayerUnits.mainMoveDomains);
            if (domain == DomainType.Land)
                joinFromStructure(attacking, defending);
            else if (domain == DomainType.Sea)
            {
                joinFromCarriers(attackerPlayerUnits, defending);
                joinFromCarriers(defenderPlayerUnits, attacking);
            }
            if (
                attackerPlayerUnits.mainMoveDomains.Count == attacking.Count
                && defenderPlayerUnits.mainMoveDomains.Count == defending.Count
            )
                return;
        }
    }

    void joinFromStructure(List<DomainType> attacking, List<DomainType> defending)
    {
        if (region?.structure is not { } structure)
            return;
        if (attackerPlayer?.nationSide?.contains(structure.nation) == true)
            attackerPlayerUnits.addUnit(readyAircraft(structure.toStack, defending));
        else if (defenderPlayer?.nationSide?.contains(structure.nation) == true)
            defenderPlayerUnits.addUnit(readyAircraft(structure.toStack, attacking));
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
