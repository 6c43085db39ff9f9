namespace Orvane.Rules;

/// <summary>The moves that the computer has planned for this turn, by phase. The movement phases carry
/// them out. They are never saved.</summary>
public class OrderAI
{
    readonly Dictionary<GamePhaseType, List<QV_StackPath>> pOrdersTaken = [];

    /// <summary>Whether the current player's turn has been planned. False after a war was loaded in the middle of the turn.</summary>
    public bool initialized { get; private set; }

    public void init() => initialized = true;

    /// <summary>Removes all orders when a turn begins. Orders that are left from the last turn belong to another player's units.</summary>
    public void forget()
    {
        initialized = false;
        foreach (var taken in pOrdersTaken.Values)
            taken.Clear();
    }

    /// <summary>Returns the orders for the phase. This is the list itself, so changes to it change the orders. Null for a phase that never
    /// had an order.</summary>
    public List<QV_StackPath>? orders(GamePhaseType gamePhase) => pOrdersTaken.GetValueOrDefault(gamePhase);

    public int orderCount(GamePhaseType phase) => orders(phase)?.Count ?? 0;

    /// <summary>Adds an order. Aircraft with the same path and the same task fly together.</summary>
    public void addOrder(QV_StackPath? order, GamePhaseType gamePhase)
    {
        if (order == null)
            return;
        if (!pOrdersTaken.TryGetValue(gamePhase, out var taken))
            pOrdersTaken[gamePhase] = taken = [];

        var same =
            gamePhase != GamePhaseType.AerialMovement
                ? null
                : taken.Find(other => other.hasSamePath(order) && other.stack?.isBombing == order.stack?.isBombing);
        if (same?.stack is { } flight)
            flight.addUnit(order.stack);
        else
            taken.Add(order);
    }
}
