namespace Orvane.App;

/// <summary>What one side gained and lost in a recorded battle.</summary>
sealed class BattleAccount
{
    public BattleAccount(StatisticBattle battle, BattleRole role)
    {
        bool attacks = role == BattleRole.Attacker;
        side = attacks ? battle.attacker : battle.defender;
        leader = attacks ? battle.leaderAtk : battle.leaderDef;
        // Looks in the record of the battle to see whether the leader has died. The unit itself cannot tell, because dead units are reset
        // when they leave the map.
        hasLostLeader = leader != null && (battle.killedUnits?.contains(leader) == true || battle.lostAboard?.contains(leader) == true);
        // A wounded leader can still be lost after the battle. The report then names him with the units that were lost in the retreat.
        isLeaderWounded =
            leader != null
            && !hasLostLeader
            && battle.woundedUnits?.contains(leader) == true
            && battle.lostInRetreat?.contains(leader) != true;
        isWinner = side != null && side == victorOf(battle);
        isLoser = !isWinner && victorOf(battle) != null;
        isRouted = battle.loserRouted && side == battle.loserSide;
        strength = ShotStrength.counted(attacks ? battle.cfModifierAttacker : battle.cfModifierDefender);
        stepsLost = attacks ? battle.stepsLostCountAttacker : battle.stepsLostCountDefender;
        panics = attacks ? battle.panicCountAttacker : battle.panicCountDefender;
        // The record usually counts a dead leader as one of the dead units. He is subtracted, because the report names him in a line of his
        // own. Leaders who died aboard a ship were never counted.
        bool isLeaderCounted = hasLostLeader && battle.engagedUnits?.contains(leader) == true;
        unitsLost = (attacks ? battle.deathCountAttacker : battle.deathCountDefender) - (isLeaderCounted ? 1 : 0);
        ofBattle = side == battle.loserSide ? -battle.battleVP : battle.battleVP;
        lostAboard = own(battle.lostAboard);
        lostInRetreat = own(battle.lostInRetreat);
        region = attacks ? battle.atkSRTRegion : battle.defSRTRegion;
        structure = attacks ? battle.atkSRTStructure : battle.defSRTStructure;
        units = (attacks ? battle.atkKilledUnitsGains : battle.defKilledUnitsGains).resources;
        cards = side == null ? [] : [.. battle.cardsPlayedBySide(side)];
        int sign = side == battle.loserSide ? -1 : 1;
        // Records of older versions contain only the total of the points, not the points for each reason.
        PointSource[] ofFight = battle.pointsInParts is { } parts
            ?
            [
                new("Fights_FromSteps", sign * parts.steps),
                new("Fights_FromLeader", sign * parts.leader),
                new("Fights_FromLargeEnemy", sign * parts.largeEnemy),
                new("Fights_FromCards", sign * parts.cards),
            ]
            : [new("Fights_FromBattle", ofBattle)];
        sources =
        [
            .. ofFight,
            new("Fights_FromRegion", region.vpChange),
            new("Fights_FromTown", structure.vpChange),
            new("Fights_FromUnits", units.victoryPoints),
        ];

        // Returns the names of the lost units that belong to this side. If the attacker also met units of a third side, they count as the
        // defender's.
        string own(QV_UnitStack? lost) =>
            string.Join(
                ", ",
                (lost ?? new()).Where(unit => battle.attacker?.contains(unit.nation) == true == attacks).Select(unit => L.str(unit.name))
            );
    }

    /// <summary>The side that won. Null after a draw, and when anti-aircraft guns or fighters did not stop the aircraft.</summary>
    public static QV_NationSide? victorOf(StatisticBattle battle) =>
        battle.everyoneMissed
        || battle
            is { nothingHappened: true, battleType: BattleType.AerialAAInterception }
                or { nothingHappened: true, battleType: BattleType.AerialInterceptorInterception, winner: BattleRole.Defender }
            ? null
            : battle.winnerSide;

    /// <summary>Returns a text that names the winner, or says that there is none.</summary>
    public static string resultOf(StatisticBattle battle) =>
        victorOf(battle) is { } winner ? Sums.begun(L.str("Fights_Wins", L.phraseOf(winner))) : L.str("Battle_Result_Draw");

    public QV_NationSide? side { get; }
    public QV_Unit? leader { get; }
    public bool hasLostLeader { get; }

    /// <summary>Whether the leader was wounded in this battle and survived. He may have recovered since.</summary>
    public bool isLeaderWounded { get; }
    public bool isWinner { get; }
    public bool isLoser { get; }
    public bool isRouted { get; }

    /// <summary>The sum of the modifiers for this side's shots in the first round, limited to the range from -4 to 4.</summary>
    public int strength { get; }
    public int stepsLost { get; }
    public int panics { get; }
    public int unitsLost { get; }

    /// <summary>The victory points for the battle itself. Points for the region, its town and destroyed units are not included.</summary>
    public int ofBattle { get; }

    /// <summary>The names of the units that died aboard a ship, because it sank. Empty if there are none.</summary>
    public string lostAboard { get; }

    /// <summary>The names of the units that were lost after the battle, because they could not retreat or because their town was taken.
    /// Empty if there are none.</summary>
    public string lostInRetreat { get; }
    public SideResourcesTension region { get; }
    public SideResourcesTension structure { get; }
    public BasicResources units { get; }
    public IReadOnlyList<QV_Card> cards { get; }

    /// <summary>The victory points of this side, with a number for each reason for which they were given. The reasons are the same for both
    /// sides and in the same order, so that the numbers can be compared.</summary>
    public IReadOnlyList<PointSource> sources { get; }

    public string sourcesInWords => inWords(sources);

    public static string inWords(IEnumerable<PointSource> sources) =>
        string.Join('\n', sources.Where(source => source.points != 0).Select(source => $"{Sums.added(source.points)} {L.str(source.key)}"));

    public int points => ofBattle + region.vpChange + structure.vpChange + units.victoryPoints;
    public int gold => region.goldChange + structure.goldChange + units.income;
}

/// <summary>Victory points of a side and the reason for them.</summary>
/// <param name="key">The key of the text that names the reason.</param>
sealed record PointSource(string key, int points);
