namespace Orvane.Rules;

// Chooses the cards that a computer player plays in battle. A defender who must expect to lose plays a retreat card. Otherwise chance
// decides whether a card is played, depending on how many units each side has.
public partial class CardsAI
{
    const int battleExtraBattleProbaDrop = 5,
        retreatEliminationThreshold = 1,
        retreatRoutThreshold = 1,
        retreatPointsThreshold = 2;

    // Armies are divided into classes by their size. These are the largest numbers of units in each class.
    static readonly int[] classes = [2, 4, 6, 10, 15, int.MaxValue];

    // How likely a card is played, in percent. Rows are the size classes of the opponent, columns those of the computer's own units.
    static readonly int[,] battlePlayProbabilities =
    {
        { 20, 35, 30, 25, 20, 15 },
        { 25, 65, 55, 45, 35, 25 },
        { 25, 55, 95, 75, 55, 35 },
        { 20, 45, 75, 95, 75, 65 },
        { 20, 35, 65, 75, 100, 95 },
        { 15, 20, 25, 65, 85, 100 },
    };

    static int classOf(int units) => units < 1 ? -1 : Array.FindIndex(classes, most => units <= most);

    QV_Card? decidePlayCardBattle(QV_CardDeck cards)
    {
        if (battleCtrl is not { } battle)
            return null;
        var role =
            cardPlayer == battle.attacker.player ? BattleRole.Attacker
            : cardPlayer == battle.defender.player ? BattleRole.Defender
            : BattleRole.None;
        if (role == BattleRole.None)
            return null;
        var own = battle.playerCombatUnits(role, true, true)!;
        var opponents = battle.playerCombatUnits(battle.otherSide(role), true, true)!;

        if (battle.sideShootsFirst(role))
            cards = cards.withoutEffect(CardEffectType.CE_SideShootsFirst, false);
        if (cards.Any(raisesStakes) && !isLikelyToWin(battle, role, own, opponents))
            cards = new(cards.Where(card => !raisesStakes(card)));
        var retreats = cards.withEffect(CardEffectType.CE_Retreat, false);
        if (role != BattleRole.Defender || retreats.count == 0 || battleRegionSurrounded())
            cards = cards.withoutEffect(CardEffectType.CE_Retreat, false);
        else if (shouldRetreat(battle, own, opponents))
            return highestPlayPriorityCard(retreats);

        if (battle.canPlayPursuitCards)
            cards = pursuitCards(cards, flees: role == battle.lastSideInRout);
        if (cards.count == 0 || classOf(opponents.count) is not (>= 0 and var row) || classOf(own.count) is not (>= 0 and var column))
            return null;

        int fought = sc.statistics.statisticBattle(sc.currentTurn, sc.players.current, battle.domain)?.Count ?? 0;
        return playIfLikely(
            highestPlayPriorityCard(cards),
            battlePlayProbabilities[row, column] - extraCardProbaDrop * playedCards.count - battleExtraBattleProbaDrop * fought
        );
    }

    /// <summary>Whether the card raises the victory points for winning the battle. The computer plays it only when it is likely to
    /// win.</summary>
    static bool raisesStakes(QV_Card card) =>
        card.getEffects<MultiplyBattleVPEffect>(false).Exists(effect => effect.multiplier > 1)
        || card.getEffects<AddToBattleVPEffect>(false).Exists(effect => effect.addedValue > 0);

    /// <summary>Whether the side will probably hit the opponent more often than it is hit, and destroy a larger part of the opponent's
    /// units. During a pursuit, whether it has won.</summary>
    static bool isLikelyToWin(BattleController battle, BattleRole role, QV_UnitStack own, QV_UnitStack opponents)
    {
        if (battle.canPlayPursuitCards)
            return battle.winner() == role;
        // The defender wins as long as fortress guns stand, whatever the losses.
        if (role == BattleRole.Attacker && opponents.withoutPanic().hasBunker())
            return false;
        return battle.foresee(() =>
        {
            int byUs = hitValue(battle, own, role),
                byThem = hitValue(battle, opponents, battle.otherSide(role));
            return byUs > byThem && byUs * own.stepCount > byThem * opponents.stepCount;
        });
    }

    /// <summary>Whether the defender must expect to be destroyed, to flee first, or to lose at
    /// least twice as much as the attacker.</summary>
    static bool shouldRetreat(BattleController battle, QV_UnitStack own, QV_UnitStack opponents) =>
        !own.isEmpty && !opponents.isEmpty && battle.foresee(() => isHopeless(battle, own, opponents));

    static bool isHopeless(BattleController battle, QV_UnitStack own, QV_UnitStack opponents)
    {
        float hitsByThem = hitValue(battle, opponents, BattleRole.Attacker) * battle.maxRound / 100f;
        float hitsByUs = hitValue(battle, own, BattleRole.Defender) * battle.maxRound / 100f;
        if (hitsByThem <= 0)
            return false;
        if (hitsByThem / Math.Max(own.stepCount, 1) >= retreatEliminationThreshold)
            return true;

        float ourHold = hold(battle.unitMoral(BattleRole.Defender), hitsByThem, own);
        float theirHold = hold(battle.unitMoral(BattleRole.Attacker), hitsByUs, opponents);
        return ourHold < retreatRoutThreshold && ourHold < theirHold || hitsByThem >= hitsByUs * retreatPointsThreshold;
    }

    /// <summary>How many hits and panics the units will probably cause in a round, in percent: 100 stands for one.</summary>
    static int hitValue(BattleController battle, QV_UnitStack units, BattleRole role) =>
        units.Where(unit => unit.isCombat).Sum(unit => 10 * unit.combatFactor(battle.domain, role, true) + 10);

    /// <summary>How long a side is expected to hold out: its morale, divided by the number of units that it is expected to lose.</summary>
    static float hold(int moral, float hits, QV_UnitStack units) =>
        hits <= 0 ? float.MaxValue : moral / (hits * units.count / Math.Max(units.stepCount, 1));

    /// <param name="flees">Whether the computer's side is the one in rout. This side may still win the battle, if its fortress guns
    /// stand.</param>
    static QV_CardDeck pursuitCards(QV_CardDeck cards, bool flees)
    {
        var cancelling = cards.withEffect(CardEffectType.CE_CancelPursuit, false);
        if (flees && cancelling.count > 0)
            return cancelling;
        if (!flees)
            cards = cards.withoutEffect(CardEffectType.CE_CancelPursuit, false);
        // AllCombatUnitsPursue needs no further check, because only the pursuers can play it.
        return new(
            cards.Where(card =>
                card.hasEffect(CardEffectType.CE_AllCombatUnitsPursue)
                || card.getEffects<PursuitModifierEffect>(false) is { Count: > 0 } effects
                    && (
                        flees
                            ? effects.Exists(effect => effect.isMalusForSide(CardPlaySide.SideOpponent))
                                && !effects.Exists(effect => effect.isBonusForSide(CardPlaySide.SideOpponent))
                            : effects.Exists(effect => effect.isBonusForSide(CardPlaySide.SideSelf))
                                && !effects.Exists(effect => effect.isMalusForSide(CardPlaySide.SideSelf))
                    )
            )
        );
    }

    bool battleRegionSurrounded()
    {
        if (battleCtrl?.region is not { } region)
            return false;
        return !Array.Exists(region.neighbours, next =>
            !next.isInBattle
            && !next.hasEnemyUnit(side, false)
            && next.domain == battleCtrl.domain
            && (battleCtrl.domain != DomainType.Land || next.isAllied(side))
        );
    }
}
