namespace Orvane.App;

/// <summary>What one recorded battle brought and cost one of its sides.</summary>
sealed class BattleAccount
{
    public BattleAccount(StatisticBattle battle, BattleRole role)
    {
        bool attacks = role == BattleRole.Attacker;
        side = attacks ? battle.attacker : battle.defender;
        leader = attacks ? battle.leaderAtk : battle.leaderDef;
        // Whoever fell has left the war since, and looks unhurt.
        hasLostLeader = leader != null && (battle.killedUnits?.contains(leader) == true || battle.lostAboard?.contains(leader) == true);
        isWinner = side != null && side == victorOf(battle);
        isLoser = !isWinner && victorOf(battle) != null;
        isRouted = battle.loserRouted && side == battle.loserSide;
        strength = ShotStrength.counted(attacks ? battle.cfModifierAttacker : battle.cfModifierDefender);
        stepsLost = attacks ? battle.stepsLostCountAttacker : battle.stepsLostCountDefender;
        panics = attacks ? battle.panicCountAttacker : battle.panicCountDefender;
        // The record counts him, unless he was only aboard; here a line of his own tells of him.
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
        sources =
        [
            // Older records know the battle's sum alone.
            .. battle.pointsInParts is { } parts
                ?
                [
                    ("Fights_FromSteps", sign * parts.steps),
                    ("Fights_FromLeader", sign * parts.leader),
                    ("Fights_FromLargeEnemy", sign * parts.largeEnemy),
                    ("Fights_FromCards", sign * parts.cards),
                ]
                : new (string, int)[] { ("Fights_FromBattle", ofBattle) },
            ("Fights_FromRegion", region.vpChange),
            ("Fights_FromTown", structure.vpChange),
            ("Fights_FromUnits", units.victoryPoints),
        ];

        // A third side, whom the attacker has met there too, stood against him.
        string own(QV_UnitStack? lost) =>
            string.Join(
                ", ",
                (lost ?? new()).Where(unit => battle.attacker?.contains(unit.nation) == true == attacks).Select(unit => L.str(unit.name))
            );
    }

    /// <summary>Nobody, too, when guns or fighters have met a flight and nothing came of it.</summary>
    public static QV_NationSide? victorOf(StatisticBattle battle) =>
        battle is { battleType: BattleType.AerialAAInterception, nothingHappened: true } || battle.everyoneMissed
            ? null
            : battle.winnerSide;

    public QV_NationSide? side { get; }
    public QV_Unit? leader { get; }
    public bool hasLostLeader { get; }
    public bool isWinner { get; }
    public bool isLoser { get; }
    public bool isRouted { get; }

    /// <summary>How much the situation helped its shots in the first round.</summary>
    public int strength { get; }
    public int stepsLost { get; }
    public int panics { get; }
    public int unitsLost { get; }

    /// <summary>Victory points of the battle itself; the others are those of what changed hands or fell.</summary>
    public int ofBattle { get; }

    /// <summary>Who went down with his ship, by name.</summary>
    public string lostAboard { get; }

    /// <summary>Who found no way out afterwards, by name.</summary>
    public string lostInRetreat { get; }
    public SideResourcesTension region { get; }
    public SideResourcesTension structure { get; }
    public BasicResources units { get; }
    public IReadOnlyList<QV_Card> cards { get; }

    /// <summary>Where its points come from; both sides of a battle have the same sources.</summary>
    public IReadOnlyList<(string key, int points)> sources { get; }

    public string sourcesInWords => inWords(sources);

    public static string inWords(IEnumerable<(string key, int points)> sources) =>
        string.Join('\n', sources.Where(source => source.points != 0).Select(source => $"{Sums.added(source.points)} {L.str(source.key)}"));

    public int points => ofBattle + region.vpChange + structure.vpChange + units.victoryPoints;
    public int gold => region.goldChange + structure.goldChange + units.income;
}
