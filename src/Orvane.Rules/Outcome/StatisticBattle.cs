namespace Orvane.Rules;

/// <summary>The record of one battle. The battle phase completes it after it was added to the statistics.</summary>
public sealed partial class StatisticBattle
{
    public QV_Region? region { get; set; }

    public int cfModifierDefender { get; set; }
    public int deathCountDefender { get; set; }
    public int panicCountDefender { get; set; }
    public int stepsLostCountDefender { get; set; }

    public int cfModifierAttacker { get; set; }
    public int deathCountAttacker { get; set; }
    public int panicCountAttacker { get; set; }
    public int stepsLostCountAttacker { get; set; }

    /// <summary>The results of all dice in the battle, in order. Null when no die was rolled.</summary>
    public List<int>? dices { get; set; }

    /// <summary>Victory points for the battle itself, without those for the region, its structure and killed units.</summary>
    public int battleVP { get; set; }

    /// <summary>How `battleVP` is made up. Null in records of older versions.</summary>
    public BattlePoints? pointsInParts { get; set; }

    public SideResourcesTension atkSRTRegion { get; set; } = new(SideResourcesTensionType.None);
    public SideResourcesTension defSRTRegion { get; set; } = new(SideResourcesTensionType.None);
    public SideResourcesTension atkSRTStructure { get; set; } = new(SideResourcesTensionType.None);
    public SideResourcesTension defSRTStructure { get; set; } = new(SideResourcesTensionType.None);

    public UnitEliminationGains atkKilledUnitsGains { get; set; } = new(null, null);
    public UnitEliminationGains defKilledUnitsGains { get; set; } = new(null, null);

    public BattleRole winner { get; set; }
    public QV_NationSide? attacker { get; set; }
    public QV_NationSide? defender { get; set; }
    public bool loserRouted { get; set; }
    public bool isBreakthrough { get; set; }
    public DomainType domain { get; set; }

    /// <summary>The connection between two regions that the attacker used. Null when the attacker used none.</summary>
    public RegionConnection? connection { get; set; }

    public BattleType battleType { get; set; }
    public QV_Unit? leaderAtk { get; set; }
    public QV_Unit? leaderDef { get; set; }
    public List<QV_Card>? playedCards { get; set; }

    /// <summary>The attacker's units, then the defender's, as they entered the battle.</summary>
    public QV_UnitStack? engagedUnits { get; set; }

    public QV_UnitStack? woundedUnits { get; set; }
    public QV_UnitStack? killedUnits { get; set; }

    /// <summary>Units that were lost because their ship sank, not because they were hit. The counts of
    /// dead units leave out passengers.</summary>
    public QV_UnitStack? lostAboard { get; set; }

    /// <summary>The strength points of `engagedUnits` at the start, in the same order.</summary>
    public List<int>? engagedUnitsInitialSteps { get; set; }

    /// <summary>The strength points of `engagedUnits` at the end, in the same order. Null in records of older versions.</summary>
    public List<int>? engagedUnitsFinalSteps { get; set; }

    /// <summary>Units that survived the battle but were lost after it, because they had no way to retreat, or because their town was taken.
    /// The counts of dead units leave them out.</summary>
    public QV_UnitStack? lostInRetreat { get; set; }

    /// <summary>The ids of the sides that saw the end of the battle. Null in records of older versions.</summary>
    public List<Guid>? witnesses { get; set; }

    public QV_NationSide? winnerSide =>
        winner switch
        {
            BattleRole.Attacker => attacker,
            BattleRole.Defender => defender,
            _ => null,
        };

    public QV_NationSide? loserSide =>
        winner switch
        {
            BattleRole.Attacker => defender,
            BattleRole.Defender => attacker,
            _ => null,
        };

    public QV_NationSide? routed => loserRouted ? loserSide : null;
    public bool draw => winner == BattleRole.None;

    public bool nothingHappened =>
        deathCountDefender == 0 && panicCountDefender == 0 && deathCountAttacker == 0 && panicCountAttacker == 0 && routed == null;

    /// <summary>Whether a fight in the air had no effect at all. Such a fight is a victory for nobody.</summary>
    public bool everyoneMissed =>
        battleType is BattleType.AerialAAInterception or BattleType.AerialInterceptorInterception
        && nothingHappened
        && stepsLostCountAttacker + stepsLostCountDefender == 0;

    public bool gunsMissed => battleType == BattleType.AerialAAInterception && everyoneMissed;

    bool attackerWon => winner == BattleRole.Attacker;

    // After a draw, the winner's counts are those of the defender and the loser's those of the attacker.
    public int deathCountWinner => attackerWon ? deathCountAttacker : deathCountDefender;
    public int deathCountLoser => attackerWon ? deathCountDefender : deathCountAttacker;
    public int panicCountWinner => attackerWon ? panicCountAttacker : panicCountDefender;
    public int panicCountLoser => attackerWon ? panicCountDefender : panicCountAttacker;

    public bool winnerHasNoDeathAndPanics => deathCountWinner + panicCountWinner == 0;

    /// <summary>How many enemy units the side killed. After a draw, both sides get the number of the defender's dead units.</summary>
    public int killedBySide(QV_NationSide? side) => Equals(side, winnerSide) ? deathCountLoser : deathCountWinner;

    public QV_CardDeck cardsPlayedBySide(QV_NationSide side)
    {
        var deck = new QV_CardDeck();
        foreach (var card in playedCards ?? [])
            if (Equals(card.side, side))
                deck.addCard(card, -1);
        return deck;
    }

    public List<SideResourcesTension> srtChanges => [atkSRTRegion, defSRTRegion, atkSRTStructure, defSRTStructure];

    /// <summary>Stores what a conquest changed for the two sides of the battle. Changes for other sides are ignored.</summary>
    public void setSRT(IEnumerable<SideResourcesTension>? changes)
    {
        foreach (var change in changes ?? [])
        {
            if (change.side == null)
                continue;
            if (change.side.Equals(attacker))
            {
                if (change.type == SideResourcesTensionType.Region)
                    atkSRTRegion = change;
                else if (change.type == SideResourcesTensionType.Structure)
                    atkSRTStructure = change;
            }
            else if (change.side.Equals(defender))
            {
                if (change.type == SideResourcesTensionType.Region)
                    defSRTRegion = change;
                else if (change.type == SideResourcesTensionType.Structure)
                    defSRTStructure = change;
            }
        }
    }

    public void setKilledUnitGains(UnitEliminationGains gains)
    {
        // Passes all gains to both totals, because each total ignores the gains of the other side.
        atkKilledUnitsGains.add(gains);
        defKilledUnitsGains.add(gains);
    }
}
