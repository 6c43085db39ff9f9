namespace Orvane.Rules;

/// <summary>What a player can order besides marching. The rules say who may get the order, and why not now.</summary>
public abstract class StackOrder(OrderedUnits given)
{
    /// <summary>Never more than that many are offered at once: the first ones count.</summary>
    public const int most = 4;

    protected OrderedUnits given { get; } = given;
    protected ScenarioController sc => given.sc;
    protected QV_Region? region => given.region;
    protected QV_NationSide? side => given.side;

    /// <summary>Who gets the order.</summary>
    public virtual QV_UnitStack units => given.stack;

    /// <summary>It concerns such units in this phase.</summary>
    protected abstract bool isOffered { get; }

    /// <summary>The text that tells why it cannot be given now; null when it can.</summary>
    public virtual string? refusal => null;

    /// <summary>The text that tells why it will come to nothing, though it can be given; null when it will not.</summary>
    public virtual string? warning => null;

    /// <summary>It takes back what was ordered before.</summary>
    public virtual bool isUndo => false;

    /// <summary>Those that a player can choose from for these units, in a fixed order.</summary>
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

    /// <summary>False, with nothing changed, when it has become impossible since it was offered.</summary>
    public async Task<bool> carryOut()
    {
        if (!given.mayBeOrdered || !isOffered || refusal != null || !stillStand())
            return false;
        var ordered = new QV_UnitStack(units);
        var aboard = ordered.transportedUnits().toUnit();
        act();
        // A ship that is given up at sea takes them with it.
        ordered.addUnit(aboard.Where(unit => sc.regions.regionWith(unit, true, true) == null));
        sc.table.tell(new OrderCarriedOut(this, ordered, region));
        await sc.table.show();
        return true;
    }

    protected abstract void act();

    // An order waits for those before it: meanwhile the units may have marched on, or left the game.
    bool stillStand() =>
        !units.isEmpty
        && units.All(unit =>
            !unit.isDead
            && (unit.isInProduction || unit.hasStatus(UnitStatusType.On_Map))
            && sc.regions.regionWith(unit, false, false) == region
        );
}

/// <summary>Its units show their new state.</summary>
public sealed record OrderCarriedOut(StackOrder order, QV_UnitStack units, QV_Region? region) : GameEvent;
