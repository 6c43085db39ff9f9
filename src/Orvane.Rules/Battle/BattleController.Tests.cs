using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules;

// The tests of morale, rout, pursuit, manoeuvres at sea and the fate of leaders.
public partial class BattleController
{
    /// <summary>The demoralised side. It remains so for the rest of the battle.</summary>
    public BattleRole lastSideDemoralized { get; private set; }

    public BattleRole lastSideInRout { get; private set; }
    public bool routTestSucceed { get; private set; }

    /// <summary>The morale of the side: the morale of its units, minus the number of its dead units. Below 0 the side is
    /// demoralised.</summary>
    public int unitMoral(BattleRole role) => this[role].units.battleMoral(true) - this[role].units.deadCount();

    /// <summary>The side that is demoralised or in rout, or None. A side whose units are all in panic is in rout without a test.</summary>
    public BattleRole roleDemoralizedOrInRout()
    {
        if (lastSideInRout != BattleRole.None)
            return lastSideInRout;

        var role = lastSideDemoralized != BattleRole.None ? lastSideDemoralized : sideInTrouble();
        if (role == BattleRole.None)
            return role;
        if (unitMoral(role) < 0)
            lastSideDemoralized = role;
        if (playerHasOnlyPanic(role))
            lastSideInRout = role;
        return role;
    }

    BattleRole sideInTrouble() =>
        (inTrouble(BattleRole.Attacker), inTrouble(BattleRole.Defender)) switch
        {
            (true, false) => BattleRole.Attacker,
            (false, true) => BattleRole.Defender,
            (true, true) => worseOff(),
            _ => BattleRole.None,
        };

    bool inTrouble(BattleRole role) => unitMoral(role) < 0 || playerHasOnlyPanic(role);

    BattleRole worseOff()
    {
        int compared = stateOf(attacker.units).CompareTo(stateOf(defender.units));
        return compared > 0 ? BattleRole.Attacker
            : compared < 0 ? BattleRole.Defender
            : BattleRole.None;

        static (int lost, int panicked) stateOf(QV_UnitStack units) =>
            (units.panicCount() + units.deadCount(), units.panicCount() - units.deadCount());
    }

    /// <summary>Whether the demoralised side flees if the die shows this number. The number of units that have to panic (`damage.panics`)
    /// is added to the die.</summary>
    public bool breaksOn(int die) =>
        Math.Min(die + this[lastSideDemoralized].damage.panics, SharedData.diceMaxValue) > SharedData.routTestThreshold;

    public bool routTest(int diceResult)
    {
        this.diceResult = diceResult;
        routTestSucceed = breaksOn(diceResult);
        if (routTestSucceed)
            lastSideInRout = lastSideDemoralized;
        return routTestSucceed;
    }

    public QV_UnitStack stackInRout() => lastSideInRout == BattleRole.None ? new() : this[lastSideInRout].units;

    /// <summary>The units that can pursue: cavalry, at sea also aircraft and submarines, or all units if a card says
    /// so. Null when no side is in rout.</summary>
    public QV_UnitStack? getPursuingUnits()
    {
        if (lastSideInRout == BattleRole.None)
            return null;
        var pursuer = otherSide(lastSideInRout);
        var able = fit(pursuer);
        if (holds(pursuer, BattleAllCUCanPursue))
            return able;
        bool atSea = currentBattleType == BattleType.Naval;
        able.removeAll(unit =>
            unit.role != UnitRoleType.Cavalry && !(atSea && (unit.mainMoveDomain == DomainType.Air || unit.isSubmarine))
        );
        return able;
    }

    public bool pursuitTest() =>
        getPursuingUnits() is { isEmpty: false } pursuers
        && terrain is not { forbidPursuit: true }
        && unitsHaveValidTargets(pursuers, prepareForCombat(stackInRout(), withPanicked: true));

    public bool winnerHasPursuitCards() => winnerPlayer is { hasPlayableCards: true };

    public bool loserHasPursuitCards() => looserPlayer is { hasPlayableCards: true };

    /// <summary>The card effect that cancels the pursuit, and the losses that the fleeing side takes for it. The empty Guid when there is
    /// none.</summary>
    public Guid pursuitCancelled(out int cost)
    {
        var cancelling = globalModificators?.firstOccurence(BattleCancelPursuit) ?? default;
        cost = cancelling.valueAsInt();
        return cancelling.originObjectId;
    }

    public void computeManeuverTest()
    {
        attacker.maneuver += maneuverHelp(BattleRole.Attacker);
        defender.maneuver += maneuverHelp(BattleRole.Defender);
    }

    int maneuverHelp(BattleRole role) =>
        maneuverTestLeaderFCDelta(role) + maneuverCardModificator(role) + (this[role].nationSide?.maneuverTestModifier ?? 0);

    public int maneuverTestLeaderFCDelta(BattleRole role) => this[role].leader?.combatFactor(domain, role, true) ?? 0;

    public int maneuverCardModificator(BattleRole role) => getModificators(role).sumAsInt(BattleNavalManeuver);

    public BattleRole maneuverTestWinner() =>
        attacker.maneuver > defender.maneuver ? BattleRole.Attacker
        : attacker.maneuver < defender.maneuver ? BattleRole.Defender
        : BattleRole.None;

    /// <summary>Whether a card protects the side's leader.</summary>
    public bool skipLeaderLoss(BattleRole role)
    {
        if (role is BattleRole.None or BattleRole.Both || !hasGlobal(BattleSkipLeaderSurvivalRoll))
            return false;
        var leader = this[role].leader?.id ?? Guid.Empty;
        return globalModificators!.list.Exists(mod =>
            mod.effect == BattleSkipLeaderSurvivalRoll && mod.refIds is [var protege, ..] && protege == leader
        );
    }

    /// <summary>Whether this first die of two hits the leader of the side. The danger is greater if the side has lost the battle, has fled
    /// or has no units left, and smaller for a leader of high rank.</summary>
    public bool leaderLossDraw(int diceValue, BattleRole role)
    {
        if (leaderAlwaysDies(role))
            return true;
        int danger = diceValue + getModificators(role).sumAsInt(BattleLeaderRollModifier);
        if (role == loser())
            danger++;
        if (playerUnitAllDead(role))
            danger += 2;
        if (role == lastSideInRout)
            danger++;
        danger -= this[role].units.leader(withoutIgnoredForBattle: true)?.leaderRank switch
        {
            LeaderRankType.Star_2 => 1,
            LeaderRankType.Star_3 or LeaderRankType.Monarch => 2,
            _ => 0,
        };
        return danger >= SharedData.diceMaxValue;
    }

    /// <summary>Whether the second die kills the leader.</summary>
    public bool leaderLoss2ndDraw(BattleRole role) => leaderAlwaysDies(role) || throwDie() > SharedData.leaderLoss2ndDrawThreshold;

    static bool leaderAlwaysDies(BattleRole role) =>
        SharedData.debugMode && (role == BattleRole.Attacker ? SharedData.killAttackerLeader : SharedData.killDefenderLeader);

    /// <summary>Kills or wounds the leader, depending on a second die. The result is `Wounded` even
    /// if the leader dies of the wound.</summary>
    internal LeaderFate strikeLeader(QV_Unit leader, BattleRole role)
    {
        this[role].struckLeader = leader;
        bool killed = leaderLoss2ndDraw(role);
        if (killed)
            sc.units.killUnit(leader, UnitDamageCause.Combat, region?.id ?? Guid.Empty);
        else
            sc.units.hitUnit(leader, UnitDamageCause.Combat, region?.id ?? Guid.Empty, 1);
        noteLoss(leader);
        if (!leader.isDead)
            leader.addModificator(
                new Modificator(
                    JustWounded,
                    ModificatorType.Malus,
                    ModificatorDurationType.Permanent,
                    "Modificator_JustWounded",
                    0,
                    isInternal: true
                )
            );
        return killed ? LeaderFate.Killed : LeaderFate.Wounded;
    }
}

public enum LeaderFate
{
    Safe,
    Wounded,
    Killed,
}
