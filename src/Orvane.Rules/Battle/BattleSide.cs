namespace Orvane.Rules;

public sealed class BattleSide(ScenarioController sc, QV_UnitStack? units, DomainType domain)
{
    /// <summary>All units of the side, including aircraft that joined it, and a generic leader if it had none.</summary>
    public QV_UnitStack units { get; } = new(units);

    /// <summary>The units that fight in this round.</summary>
    public QV_UnitStack combatUnits { get; internal set; } = new();

    /// <summary>The player of the side. Null for a nation that nobody plays: the computer then chooses for it, and it plays no
    /// cards.</summary>
    public QV_Player? player { get; } = sc.players.with(units?.nation);

    // A side that nobody plays still has a name, radar and rules of its own.
    public QV_NationSide? nationSide => player?.nationSide ?? sc.nationSides.sideFor(units);

    /// <summary>The sides to which these units belong. There may be two, because the attacker may have met units of two sides in the
    /// region.</summary>
    internal IEnumerable<QV_NationSide> allSides => units.nations.Select(sc.nationSides.sideFor).OfType<QV_NationSide>().Distinct();

    /// <summary>The current leader. Wounded leaders do not lead, but leaders aboard a ship do.</summary>
    public QV_Unit? leader => units.leader(true, false, true, domain);

    /// <summary>The leader who was hit when the fate of the leaders was decided. Kept here because a dead leader is no longer found aboard
    /// a ship, and another leader may have a higher rank.</summary>
    internal QV_Unit? struckLeader { private get; set; }

    /// <summary>The leader at the end of the battle, even if wounded or killed then.</summary>
    public QV_Unit? lastLeader =>
        struckLeader ?? leader ?? units.leader(true, true, true, domain) ?? leaders.leader(true, true, false, domain);

    // All leaders who came to the battle. They are stored here because leaders aboard a ship can no longer be found once it has sunk.
    readonly QV_UnitStack leaders = new QV_UnitStack(units)
        .addUnit(new QV_UnitStack(units).transportedUnits())
        .withCategory(UnitCategoryType.Leader);

    /// <summary>The dead leaders. Each of them may have a successor.</summary>
    internal IEnumerable<QV_Unit> fallenLeaders => leaders.Append(lastLeader).OfType<QV_Unit>().Distinct().Where(unit => unit.isDead);

    /// <summary>The modifiers that cards and the situation place on the side. Null before the first one. The units get copies.</summary>
    public ModificatorList? modifiers { get; internal set; }

    /// <summary>The damage that the side still has to take: units that must panic, and strength points that must be lost.</summary>
    public BattleDamage damage { get; } = new();

    /// <summary>The number of units that could fight at the start, or -1 until they are counted.</summary>
    public int initialFighters { get; internal set; }

    /// <summary>The number of units that could fight at the start and move on land or at sea.</summary>
    public int initialOnTheGround { get; internal set; }

    public int initialSteps { get; internal set; }

    /// <summary>The sum of the side's combat modifiers in the first round. The report of the battle shows it.</summary>
    public int firstRoundHelp { get; internal set; }

    /// <summary>The result of the test in which fleets compete for the better position: first only the die, later the total.</summary>
    public int maneuver { get; internal set; }

    /// <summary>Whether successful shots of this side only make units panic, and never cost them strength points.</summary>
    public bool onlyPanics { get; internal set; }
}

/// <summary>The damage that a side still has to take. `panics` is the number of units that must panic, and `airPanics` is how many of them
/// must be aircraft. Each item of `losses` stands for one strength point to be lost, and has the name of the unit or card that caused the
/// loss.</summary>
public sealed class BattleDamage
{
    public int panics { get; internal set; }
    public int airPanics { get; internal set; }
    public QV_UnitStack losses { get; } = new();
}
