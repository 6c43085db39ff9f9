namespace Orvane.Rules;

/// <summary>A stack that a player has picked, and those of its units that are chosen in it.</summary>
public sealed class OrderedUnits
{
    public OrderedUnits(ScenarioController sc, QV_UnitStack stack, QV_UnitStack chosen)
    {
        (this.sc, this.stack) = (sc, stack.withoutDead());
        this.chosen = chosen.withoutDead();
        // Aircraft in their airfield, and whoever is inside a town or a ship, stand in no region.
        region = sc.regions.regionWith(this.stack[0], false, false);
    }

    public ScenarioController sc { get; }
    public QV_UnitStack stack { get; }
    public QV_UnitStack chosen { get; }
    public QV_Region? region { get; }

    public QV_NationSide? side => sc.players.current?.nationSide;
    public GamePhaseType phase => sc.phases.currentPhaseType;

    /// <summary>Nobody is chosen, or everybody: the order goes to the whole stack.</summary>
    public bool isWhole => chosen.isEmpty || chosen.count == stack.count;

    public bool moves(DomainType domain) => stack.hasMoveDomain(domain);

    /// <summary>Only in the phases that belong to these units: each movement phase to its own domain, purchases to all.</summary>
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
