using static Orvane.Rules.BattlePhaseType;

namespace Orvane.Rules;

// Decides which step of the battle comes next. `BattleFight` performs the steps. The code in this file never waits for a player.
public partial class BattleController
{
    /// <summary>Which half of the round is being fought, when the sides fire one after the other.</summary>
    public AsyncRoundStep asyncRoundPlayer { get; private set; }

    /// <summary>Whether the round has two halves because a card, or a side's own rule, lets that side fire first.</summary>
    public bool isSpecialAsyncRound { get; private set; }

    /// <summary>Whether the pursuit is over. From then on, units in panic can be hit again.</summary>
    public bool pursuitIsOver { get; private set; }

    public void updateBattlePhase()
    {
        isSpecialAsyncRound = false;
        currentBattlePhase = currentBattlePhase switch
        {
            SyncRound or AsyncRound => CancelDamages,
            CancelDamages => Panic,
            Panic => Death,
            Death => afterDeath(),
            Rout => afterRout(),
            PlayCards => afterCards(),
            PlayPursuitCards => Pursuit,
            Pursuit => afterPursuit(),
            Elimination => LeaderLoss,
            ManeuverTest => maneuverTestWinner() == BattleRole.None ? SyncRound : AsyncRound,
            _ => opening(),
        };
    }

    BattlePhaseType opening()
    {
        if (!battleHasValidTargets())
            return NoValidTarget;

        // Both sides must be checked, because the check also updates which cards each of them can play.
        bool attackerPlays = updatePlayableCards(BattleRole.Attacker),
            defenderPlays = updatePlayableCards(BattleRole.Defender);
        if (attackerPlays || defenderPlays)
            return PlayCards;
        countForces();
        return domain == DomainType.Sea ? ManeuverTest : firstRound();
    }

    internal bool updatePlayableCards(BattleRole role) => sc.cards.updatePlayableCards(this[role].player, sc, this, GamePhaseType.Battle);

    BattlePhaseType firstRound() =>
        checkSpecialAsyncRound() ? specialRound()
        : domain == DomainType.Sea ? ManeuverTest
        : SyncRound;

    void countForces()
    {
        var attackers = attacker.combatUnits.withoutIgnoredForBattle();
        var defenders = defender.combatUnits.withoutIgnoredForBattle();
        (attacker.initialFighters, defender.initialFighters) = (attackers.count, defenders.count);
        (attacker.initialOnTheGround, defender.initialOnTheGround) = (onTheGround(attackers), onTheGround(defenders));
    }

    internal static int onTheGround(QV_UnitStack units) =>
        units.Count(unit => unit.hasMoveDomain(DomainType.Land) || unit.hasMoveDomain(DomainType.Sea));

    BattlePhaseType afterCards()
    {
        updateAfterCardPlay();
        if (playerHasPanic(BattleRole.Attacker) || playerHasPanic(BattleRole.Defender))
            return Panic;
        if (playerHasDeath(BattleRole.Both))
            return Death;
        if (retreatingRole != BattleRole.None)
            return retreat();
        if (!battleHasValidTargets())
            return NoValidTarget;
        return firstRound();
    }

    internal BattleRole retreatingRole =>
        holds(BattleRole.Attacker, ModificatorEffectType.BattleRetreat) ? BattleRole.Attacker
        : holds(BattleRole.Defender, ModificatorEffectType.BattleRetreat) ? BattleRole.Defender
        : BattleRole.None;

    BattlePhaseType retreat()
    {
        retreatWithoutBattle = true;
        return RetreatWithoutBattle;
    }

    BattlePhaseType specialRound()
    {
        isSpecialAsyncRound = true;
        return AsyncRound;
    }

    BattlePhaseType afterDeath()
    {
        if (!playersHaveAliveUnits())
            return Elimination;
        if (retreatingRole != BattleRole.None)
            return retreat();
        if (lastSideInRout == BattleRole.None && roleDemoralizedOrInRout() != BattleRole.None)
            return Rout;
        return pursuitIsOver ? LeaderLoss : continueBattleAfterDeath();
    }

    BattlePhaseType afterRout()
    {
        if (lastSideInRout == BattleRole.None)
            return continueBattleAfterDeath();
        if (!pursuitTest())
            return LeaderLoss;

        // Units in panic can be hit in a pursuit, so they count as combat units again.
        var routed = prepareForCombat(stackInRout(), withPanicked: true);
        this[lastSideInRout].combatUnits = routed;
        return winnerHasPursuitCards() || loserHasPursuitCards() ? PlayPursuitCards : Pursuit;
    }

    BattlePhaseType afterPursuit()
    {
        pursuitIsOver = true;
        return Death;
    }

    BattlePhaseType continueBattleAfterDeath()
    {
        bool roundsLeft = round < maxRound;
        if (roundsLeft && !battleHasValidTargets())
            return round == 0 ? NoValidTarget : LeaderLoss;

        // The side that fires second must get its half of the round, even if the card that let the other side fire first has left play.
        bool halfIsDue = asyncRoundPlayer == AsyncRoundStep.First;
        if (!roundsLeft && !halfIsDue)
            return LeaderLoss;
        if (domain == DomainType.Sea && maneuverTestWinner() != BattleRole.None)
            return AsyncRound;
        return halfIsDue || checkSpecialAsyncRound() ? specialRound() : SyncRound;
    }

    public void nextRound()
    {
        currentAttackingUnitIndex = 0;
        beginRound(AsyncRoundStep.None);
    }

    public AsyncRoundStep nextAsyncRound()
    {
        if (asyncRoundPlayer == AsyncRoundStep.First)
            return asyncRoundPlayer = AsyncRoundStep.Second;
        beginRound(AsyncRoundStep.First);
        return asyncRoundPlayer;
    }

    void beginRound(AsyncRoundStep half)
    {
        asyncRoundPlayer = half;
        if (++round > 1)
            removeFirstRoundModificators();
    }

    public bool sideShootsFirst(BattleRole role)
    {
        if (role is BattleRole.None or BattleRole.Both)
            return false;
        if (this[role].nationSide?.alwaysShootsFirst == true)
            return true;
        if (getModificators(role).withEffect(ModificatorEffectType.BattleSideShootsFirst) is not { count: > 0 } cards)
            return false;
        if (!cards.last().hasStrings())
            return false;

        int coming = asyncRoundPlayer == AsyncRoundStep.First ? round : round + 1;
        return EnumTypes.str2EnumType(cards.last().getString(0), CardEffectDurationType.None) switch
        {
            CardEffectDurationType.ThisBattle => true,
            CardEffectDurationType.ThisBattle1stRound => coming == 1,
            _ => false,
        };
    }

    public bool checkSpecialAsyncRound() => sideShootsFirst(BattleRole.Attacker) != sideShootsFirst(BattleRole.Defender);

    /// <summary>The side that fires first by its own rule or by a card. None in rounds without halves.</summary>
    public BattleRole getAsyncFirstShooter() => isSpecialAsyncRound ? Array.Find(bothRoles, hasFirstShot) : BattleRole.None;

    bool hasFirstShot(BattleRole role) =>
        this[role].nationSide?.alwaysShootsFirst == true || holds(role, ModificatorEffectType.BattleSideShootsFirst);

    /// <summary>Applies what cards have changed: the number of rounds and the dice. Then counts the forces, which must not happen before
    /// the cards have been played.</summary>
    public void updateAfterCardPlay()
    {
        var rounds = globalModificators?.withEffect(ModificatorEffectType.BattleSetNumberRounds).last().valueAsInt() ?? 0;
        if (rounds > 0)
            maxRound = rounds;
        updateForcedDices();
        if (attacker.initialFighters == -1 || defender.initialFighters == -1)
            countForces();
    }
}
