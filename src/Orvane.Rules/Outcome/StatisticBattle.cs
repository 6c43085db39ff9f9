namespace Orvane.Rules;

/// <summary>What one battle leaves behind. The battle phase completes the record after it is filed.</summary>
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

    /// <summary>Every die of the battle, in order; none when none was rolled.</summary>
    public List<int>? dices { get; set; }

    /// <summary>Victory points won in the battle itself, without region, structure and units.</summary>
    public int battleVP { get; set; }

    /// <summary>What they are for. Null in older records.</summary>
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

    /// <summary>The way the attack came; none for a fight without one.</summary>
    public RegionConnection? connection { get; set; }

    public BattleType battleType { get; set; }
    public QV_Unit? leaderAtk { get; set; }
    public QV_Unit? leaderDef { get; set; }
    public List<QV_Card>? playedCards { get; set; }

    /// <summary>The attacker's units, then the defender's, as they entered the battle.</summary>
    public QV_UnitStack? engagedUnits { get; set; }

    public QV_UnitStack? woundedUnits { get; set; }
    public QV_UnitStack? killedUnits { get; set; }

    /// <summary>Who went down with a ship, without a shot at him. The counts leave out those who only travelled.</summary>
    public QV_UnitStack? lostAboard { get; set; }

    /// <summary>Steps at the beginning, in the order of the engaged units.</summary>
    public List<int>? engagedUnitsInitialSteps { get; set; }

    /// <summary>What was left of them at the end. Older records do not tell.</summary>
    public List<int>? engagedUnitsFinalSteps { get; set; }

    /// <summary>Who survived the fight, but found no way out. The counts leave them out.</summary>
    public QV_UnitStack? lostInRetreat { get; set; }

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

    /// <summary>In the air, and nobody felt it: no victory to speak of.</summary>
    public bool everyoneMissed =>
        battleType is BattleType.AerialAAInterception or BattleType.AerialInterceptorInterception
        && nothingHappened
        && stepsLostCountAttacker + stepsLostCountDefender == 0;

    public bool gunsMissed => battleType == BattleType.AerialAAInterception && everyoneMissed;

    bool attackerWon => winner == BattleRole.Attacker;

    // Without a winner the attacker stands on the loser's side of these four.
    public int deathCountWinner => attackerWon ? deathCountAttacker : deathCountDefender;
    public int deathCountLoser => attackerWon ? deathCountDefender : deathCountAttacker;
    public int panicCountWinner => attackerWon ? panicCountAttacker : panicCountDefender;
    public int panicCountLoser => attackerWon ? panicCountDefender : panicCountAttacker;

    public bool winnerHasNoDeathAndPanics => deathCountWinner + panicCountWinner == 0;

    /// <summary>How many units the side killed, read through the winner: after a draw every side gets the defender's deaths.</summary>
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

    /// <summary>Keeps what a conquest changed for the two sides; other sides' changes are not part of the battle.</summary>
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
        // Each takes what is its own side's.
        atkKilledUnitsGains.add(gains);
        defKilledUnitsGains.add(gains);
    }
}
