using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules;

// Determines the winner, and makes the record of the battle.
public partial class BattleController
{
    BattleRole pRoleWinner;

    /// <summary>The winner. Before the battle is over: the side that would win now. There is no draw; if both did
    /// equally well, the defender wins.</summary>
    public BattleRole winner()
    {
        if (pRoleWinner != BattleRole.None)
            return pRoleWinner;
        var winner = determineWinner();
        if (isOver)
            pRoleWinner = winner;
        return winner;
    }

    public BattleRole loser() => otherSide(winner());

    /// <summary>Whether the winning attackers may break through into another region. Known after the battle.</summary>
    public bool breaksThrough { get; private set; }

    /// <summary>Finds out whether the attackers may break through. Call this before the cards of the battle leave play, because one of them
    /// may allow it, and before dead units leave the map.</summary>
    public void decideBreakthrough() =>
        breaksThrough =
            winner() == BattleRole.Attacker
            && attacker.nationSide?.canBreakthrough == true
            && playerCombatUnits(BattleRole.Attacker, withPanic: true, withDead: false)!.hasBreakthroughUnits();

    BattleRole determineWinner()
    {
        logFile?.write("\n *** WINNER DETERMINATION *** \n");
        if (retreatWithoutBattle)
        {
            if (holds(BattleRole.Defender, BattleRetreat))
                return BattleRole.Attacker;
            if (holds(BattleRole.Attacker, BattleRetreat))
                return BattleRole.Defender;
        }

        var (attackers, defenders) = (survivors(BattleRole.Attacker), survivors(BattleRole.Defender));
        if (attackers.isEmpty && defenders.isEmpty)
            return because(BattleRole.Defender, "Attacker & Defender eliminated - Defender Wins");
        if (attackers.isEmpty)
            return because(BattleRole.Defender, "Attacker eliminated - Defender Wins");
        if (defenders.isEmpty)
            return because(BattleRole.Attacker, "Defender eliminated - Attacker Wins");

        defenders = defenders.withoutPanic();
        if (defenders.hasBunker())
            return because(BattleRole.Defender, "Defender wins thanks to bunker alive - Defender Wins");
        if (lastSideInRout == BattleRole.Defender)
            return because(BattleRole.Attacker, "Defender routed - Winner Attacker");
        if (lastSideInRout == BattleRole.Attacker)
            return because(BattleRole.Defender, "Attacker routed - Defender Wins");
        if (domain != DomainType.Air && defenders.mainMoveDomain == DomainType.Air && hasMainDomain(attackers.withoutPanic(), domain))
            return because(BattleRole.Attacker, "Defender cannot keep the region with only air units - Attacker Wins");
        return byScore();
    }

    BattleRole byScore()
    {
        int ofAttacker = suffered(BattleRole.Attacker),
            ofDefender = suffered(BattleRole.Defender);
        return ofAttacker < ofDefender
            ? because(BattleRole.Attacker, $"{ofAttacker} < {ofDefender} - Attacker Wins")
            : because(BattleRole.Defender, $"{ofAttacker} {(ofAttacker > ofDefender ? '>' : '=')} {ofDefender} - Defender Wins");
    }

    int suffered(BattleRole role)
    {
        int panics = this[role].units.panicCount(),
            steps = playerStepsLostDuringBattleCount(role);
        logFile?.write($"\t- {role} Panic ({panics}) + Steps Lost ({steps}) = {panics + steps}");
        return panics + steps;
    }

    BattleRole because(BattleRole winner, string reason)
    {
        logFile?.write($"\t- {reason}");
        return winner;
    }

    /// <summary>Whether the attacker has units left that can hold the region. Leaders, aircraft and units in panic cannot.</summary>
    internal bool attackersCanHold =>
        attacker.units.Any(unit => unit is { isInPanic: false, isDead: false, isLeader: false } && unit.hasMoveDomain(DomainType.Land));

    public int playerVictoryPoints(BattleRole role) => victoryPointsOf(role).sum;

    BattlePoints victoryPointsOf(BattleRole role)
    {
        var enemy = otherSide(role);
        if (enemy == BattleRole.None || currentBattleType is not (BattleType.Ground or BattleType.Naval) || retreatWithoutBattle)
            return BattlePoints.none;

        var points = new BattlePoints(
            steps: Math.Max(playerStepsLostDuringBattleCount(enemy) - playerStepsLostDuringBattleCount(role), 0) / 2,
            leader: this[enemy].lastLeader is { isDead: true } fallen ? SharedData.battleVPLeaderKilled(fallen.leaderRank) : 0,
            largeEnemy: BattlePoints.forLargeEnemy(this[role].initialOnTheGround, this[enemy].initialOnTheGround),
            cards: 0
        );
        int withCards = points.sum;
        foreach (var mod in getModificators().withEffect(BattleMultiplyVP))
            withCards *= mod.valueAsInt();
        withCards += getModificators().sumAsInt(BattleAddToVP);
        return points with { cards = withCards - points.sum };
    }

    /// <summary>All sides with units in the battle. The attacker may face more than one enemy.</summary>
    internal IEnumerable<QV_NationSide> sides => attacker.allSides.Concat(defender.allSides).Distinct();

    /// <summary>What the side gains for dead enemy units and loses for its own dead units. The dead of a third side that fought beside it
    /// do not count.</summary>
    internal UnitEliminationGains gainsByFallen(QV_NationSide side)
    {
        var (own, enemy) = side == attacker.nationSide ? (attacker, defender) : (defender, attacker);
        var gains = enemy.units.withoutIgnoredForBattle().getEliminationGains(side);
        return gains.add(own.units.withoutIgnoredForBattle().withSide(side).getEliminationGains(side));
    }

    /// <summary>Whether a card lets land units retreat to a fleet. Set when the record is made, because the card
    /// leaves play before the retreat.</summary>
    public bool retreatsToSea { get; private set; }

    /// <summary>The record of the battle in its current state. The gains are paid later, by the code that applies the record.</summary>
    public StatisticBattle saveStat()
    {
        retreatsToSea |= hasGlobal(BattleRetreatToSea);
        noteCargoLost();
        var points = victoryPointsOf(winner());
        var record = new StatisticBattle
        {
            region = region,
            domain = domain,
            connection = regionConnection,
            battleType = currentBattleType,
            dices = dices == null ? null : [.. dices],
            cfModifierAttacker = attacker.firstRoundHelp,
            cfModifierDefender = defender.firstRoundHelp,
            deathCountAttacker = attacker.units.deadCount(),
            deathCountDefender = defender.units.deadCount(),
            panicCountAttacker = attacker.units.panicCount(),
            panicCountDefender = defender.units.panicCount(),
            stepsLostCountAttacker = playerStepsLostDuringBattleCount(BattleRole.Attacker),
            stepsLostCountDefender = playerStepsLostDuringBattleCount(BattleRole.Defender),
            attacker = sc.nationSides.sideFor(attacker.units),
            defender = sc.nationSides.sideFor(defender.units),
            leaderAtk = ownLeader(BattleRole.Attacker),
            leaderDef = ownLeader(BattleRole.Defender),
            winner = winner(),
            battleVP = points.sum,
            pointsInParts = points,
            loserRouted = lastSideInRout != BattleRole.None && lastSideInRout != winner(),
            playedCards = statPlayedCards?.ToList(),
            engagedUnits = new(statEngagedUnits),
            engagedUnitsInitialSteps = statEngagedUnitsInitialSteps,
            engagedUnitsFinalSteps = [.. statEngagedUnits.Select(unit => unit.isDead ? 0 : unit.stepsCurrent)],
            killedUnits = statKilledUnits,
            woundedUnits = statWoundedUnits,
            lostAboard = statLostAboard,
            isBreakthrough = attacker.units.hasInBreakthrough,
        };
        record.atkKilledUnitsGains = new(record.attacker, new BasicResources());
        record.defKilledUnitsGains = new(record.defender, new BasicResources());
        closeLogFile();
        return record;
    }

    QV_Unit? ownLeader(BattleRole role) => this[role].lastLeader is { isGenericLeader: false } leader ? leader : null;
}
