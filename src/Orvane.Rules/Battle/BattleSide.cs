namespace Orvane.Rules;

/// One of the two that fight a battle.
public sealed class BattleSide(ScenarioController sc, QV_UnitStack? units, DomainType domain)
{
    /// Every unit of the side, with the aircraft that joined it and a generic leader when it had none.
    public QV_UnitStack units { get; } = new(units);

    /// Those of them that fight now.
    public QV_UnitStack combatUnits { get; internal set; } = new();

    /// None for a nation that nobody plays: the computer chooses for it, and it plays no cards.
    public QV_Player? player { get; } = sc.players.with(units?.nation);

    // A side that nobody plays is still a side: it has a name, radar and habits.
    public QV_NationSide? nationSide => player?.nationSide ?? sc.nationSides.sideFor(units);

    /// Beside the one that the battle is fought with there may be another, whom the attacker has met in the same place.
    internal IEnumerable<QV_NationSide> allSides => units.nations.Select(sc.nationSides.sideFor).OfType<QV_NationSide>().Distinct();

    /// Who leads it now. A wounded man leads no more, one aboard a ship does.
    public QV_Unit? leader => units.leader(true, false, true, domain);

    /// Hit when the fate of the leaders was decided. The dead leave the ship that they led from, and others may outrank them.
    internal QV_Unit? struckLeader { private get; set; }

    /// Who led it to the end, also when that cost him blood or life.
    public QV_Unit? lastLeader =>
        struckLeader ?? leader ?? units.leader(true, true, true, domain) ?? leaders.leader(true, true, false, domain);

    // All who came, also aboard: who goes down with his ship is not to be found there any more.
    readonly QV_UnitStack leaders = new QV_UnitStack(units)
        .addUnit(new QV_UnitStack(units).transportedUnits())
        .withCategory(UnitCategoryType.Leader);

    /// Each of them may have a successor.
    internal IEnumerable<QV_Unit> fallenLeaders => leaders.Append(lastLeader).OfType<QV_Unit>().Distinct().Where(unit => unit.isDead);

    /// What cards and the situation change for the side; none before the first. Its units get copies.
    public ModificatorList? modifiers { get; internal set; }

    /// What it still has to suffer.
    public BattleDamage damage { get; } = new();

    /// Who could fight at the beginning; -1 until the forces are counted.
    public int initialFighters { get; internal set; }

    /// Of those, the units that move by land or by sea.
    public int initialOnTheGround { get; internal set; }

    public int initialSteps { get; internal set; }

    /// How much the situation helped it in the first round, for the record.
    public int firstRoundHelp { get; internal set; }

    /// The die of the manoeuvre test, then the total.
    public int maneuver { get; internal set; }

    /// It only frightens: its hits become panics.
    public bool onlyPanics { get; internal set; }
}

/// The panics from shots into the air are among all panics. Each loss is a stand-in for whoever caused it.
public sealed class BattleDamage
{
    public int panics { get; internal set; }
    public int airPanics { get; internal set; }
    public QV_UnitStack losses { get; } = new();
}
