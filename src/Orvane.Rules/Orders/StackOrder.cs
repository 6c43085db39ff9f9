namespace Orvane.Rules;

/// <summary>An order that a player can give to a stack, other than a move. Each subclass decides which units can get its order, and gives
/// the reason when the order is refused.</summary>
public abstract class StackOrder(OrderedUnits given)
{
    /// <summary>The largest number of orders offered at once. If more are possible, the first ones are offered.</summary>
    public const int most = 4;

    protected OrderedUnits given { get; } = given;
    protected ScenarioController sc => given.sc;
    protected QV_Region? region => given.region;
    protected QV_NationSide? side => given.side;

    /// <summary>The units that get the order.</summary>
    public virtual QV_UnitStack units => given.stack;

    /// <summary>Whether the order is meant for such units in this phase. It may still be refused: see `refusal`.</summary>
    protected abstract bool isOffered { get; }

    /// <summary>The key of the text that says why the order cannot be given now. Null when it can.</summary>
    public virtual string? refusal => null;

    /// <summary>The key of the text that says why the order will have no effect, although it can be given. Null when the order will have an
    /// effect.</summary>
    public virtual string? warning => null;

    /// <summary>Whether giving the order now cancels the same order that was given earlier.</summary>
    public virtual bool isUndo => false;

    /// <summary>The orders that a player can choose from for these units, always in the same sequence.</summary>
    public static List<StackOrder> offered(OrderedUnits given)
    {
        if (!given.mayBeOrdered)
            return [];
        StackOrder[] all =
        [
            new CancelProductionOrder(given),
            new EntrenchOrder(given),
            new CamouflageOrder(given),
            new HiddenAttackOrder(given),
            new BombingOrder(given),
            new HelicopterOrder(given),
            new SplitOrder(given),
            new DisbandOrder(given),
        ];
        return [.. all.Where(order => order.isOffered).Take(most)];
    }

    /// <summary>Carries out the order. Returns false and changes nothing when the order has become
    /// impossible since it was offered.</summary>
    public async Task<bool> carryOut()
    {
        if (!given.mayBeOrdered || !isOffered || refusal != null || !stillStand())
            return false;
        var ordered = new QV_UnitStack(units);
        var aboard = ordered.transportedUnits().toUnit();
        act();
        // If a ship was disbanded at sea, the units aboard are lost with it, so the event must name them too.
        ordered.addUnit(aboard.Where(unit => sc.regions.regionWith(unit, true, true) == null));
        sc.table.tell(new OrderCarriedOut(this, ordered, region));
        await sc.table.show();
        return true;
    }

    protected abstract void act();

    // An order waits until those before it have been carried out. Meanwhile its units may have moved, or left the game.
    bool stillStand() =>
        !units.isEmpty
        && units.All(unit => !unit.isDead && (unit.isInProduction || unit.hasStatus(UnitStatusType.On_Map)) && given.hasStayed(unit));
}

/// <summary>An order was carried out, so the screen must show the new state of its units.</summary>
public sealed record OrderCarriedOut(StackOrder order, QV_UnitStack units, QV_Region? region) : GameEvent;
