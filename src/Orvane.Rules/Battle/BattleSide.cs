namespace Orvane.Rules;

/// <summary>One of the two that fight a battle.</summary>
public sealed class BattleSide(ScenarioController sc, QV_UnitStack? units, DomainType domain)
{
    /// <summary>Every unit of the side, with the aircraft that joined it and a generic leader when it had none.</summary>
    public QV_UnitStack units { get; } = new(units);

    /// <summary>Those of them that fight now.</summary>
    public QV_UnitStack combatUnits { get; internal set; } = new();

    /// <summary>None for a nation that nobody plays: the computer chooses for it, and it plays no cards.</summary>
    public QV_Player? player { get; } = sc.players.with(units?.nation);

    // A side that nobody plays is still a side: it has a name, radar and habits.
    public QV_NationSide? nationSide => player?.nationSide ?? sc.nationSides.sideFor(units);

    /// <summary>Beside the one that the battle is fought with there may be another, whom the attacker has met in the same place.</summary>
    internal IEnumerable<QV_NationSide> allSides => units.nations.Select(sc.nationSides.sideFor).OfType<QV_NationSide>().Distinct();

    /// <summary>Who leads it now. A wounded man leads no more, one aboard a ship does.</summary>
    public QV_Unit? leader => units.leader(true, false, true, domain);

    /// <summary>Hit when the fate of the leaders was decided. The dead leave
    /// the ship that they led from, and others may outrank them.</summary>
    internal QV_Unit? struckLeader { private get; set; }

    /// <summary>Who led it to the end, also when that cost him blood or life.</summary>
    public QV_Unit? lastLeader =>
        struckLeader ?? leader ?? units.leader(true, true, true, domain) ?? leaders.leader(true, true, false, domain);

    // All who came, also aboard: who goes down with his ship is not to be found there any more.
    readonly QV_UnitStack leaders = new QV_UnitStack(units)
        .addUnit(new QV_UnitStack(units).transportedUnits())
        .withCategory(UnitCategoryType.Leader);

    /// <summary>Each of them may have a successor.</summary>
    internal IEnumerable<QV_Unit> fallenLeaders => leaders.Append(lastLeader).OfType<QV_Unit>().Distinct().Where(unit => unit.isDead);

    /// <summary>What cards and the situation change for the side; none before the first. Its units get copies.</summary>
    public ModificatorList? modifiers { get; internal set; }

    /// <summary>What it still has to suffer.</summary>
    public BattleDamage damage { get; } = new();

    /// <summary>Who could fight at the beginning; -1 until the forces are counted.</summary>
    public int initialFighters { get; internal set; }

    /// <summary>Of those, the units that move by land or by sea.</summary>
    public int initialOnTheGround { get; internal set; }

    public int initialSteps { get; internal set; }

    /// <summary>How much the situation helped it in the first round, for the record.</summary>
    public int firstRoundHelp { get; internal set; }

    /// <summary>The die of the manoeuvre test, then the total.</summary>
    public int maneuver { get; internal set; }

    /// <summary>It only frightens: its hits become panics.</summary>
    public bool onlyPanics { get; internal set; }
}

/// <summary>The panics from shots into the air are among all panics. Each loss is a stand-in for whoever caused it.</summary>
public sealed class BattleDamage
{
    public int panics { get; internal set; }
    public int airPanics { get; internal set; }
    public QV_UnitStack losses { get; } = new();
}
