namespace Orvane.Rules;

/// <summary>The stack that a player has selected, and those of its units that are chosen for an order.</summary>
public sealed class OrderedUnits
{
    public OrderedUnits(ScenarioController sc, QV_UnitStack stack, QV_UnitStack chosen)
    {
        (this.sc, this.stack) = (sc, stack.withoutDead());
        this.chosen = chosen.withoutDead();
        // The region is null for aircraft at their airport, and for units inside a town or a ship.
        region = sc.regions.regionWith(this.stack[0], false, false);
        places = this.stack.ToDictionary(unit => unit, placeOf);
    }

    public ScenarioController sc { get; }
    public QV_UnitStack stack { get; }
    public QV_UnitStack chosen { get; }
    public QV_Region? region { get; }

    public QV_NationSide? side => sc.players.current?.nationSide;
    public GamePhaseType phase => sc.phases.currentPhaseType;

    /// <summary>Whether the order is for the whole stack: either no unit is chosen, or all are.</summary>
    public bool isWhole => chosen.isEmpty || chosen.count == stack.count;

    // The place of each unit is stored separately, because one part of a stack may be inside a town and the rest outside it.
    readonly Dictionary<QV_Unit, (QV_Region?, bool isInside)> places;

    (QV_Region?, bool isInside) placeOf(QV_Unit unit) => (sc.regions.regionWith(unit, true, true), unit.insideHost);

    /// <summary>Whether the unit is still where it was when it was selected.</summary>
    public bool hasStayed(QV_Unit unit) => places.TryGetValue(unit, out var place) && place == placeOf(unit);

    public bool moves(DomainType domain) => stack.hasMoveDomain(domain);

    /// <summary>Whether the current player can give these units orders in this phase. A movement phase is only for units of its
    /// domain, the purchase phase for all.</summary>
    public bool mayBeOrdered =>
        !stack.isEmpty
        && side?.contains(stack.nation) == true
        && phase switch
        {
            GamePhaseType.Purchase => true,
            GamePhaseType.LandMovement => moves(DomainType.Land),
            GamePhaseType.NavalMovement => moves(DomainType.Sea),
            GamePhaseType.AerialMovement or GamePhaseType.AerialDefenseMovement => moves(DomainType.Air),
            _ => false,
        };
}
