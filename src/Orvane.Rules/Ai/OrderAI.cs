namespace Orvane.Rules;

/// <summary>The moves that the computer has planned for this turn, by phase. The movement phases carry them out. Never saved.</summary>
public class OrderAI
{
    readonly Dictionary<GamePhaseType, List<QV_StackPath>> pOrdersTaken = [];

    /// <summary>The current player's turn has been planned. Not so after loading a game in the middle of it.</summary>
    public bool initialized { get; private set; }

    public void init() => initialized = true;

    /// <summary>A turn begins: what the last player ordered and could not carry out is not for this one's units.</summary>
    public void forget()
    {
        initialized = false;
        foreach (var taken in pOrdersTaken.Values)
            taken.Clear();
    }

    /// <summary>The list itself; none for a phase that never had an order.</summary>
    public List<QV_StackPath>? orders(GamePhaseType gamePhase) => pOrdersTaken.GetValueOrDefault(gamePhase);

    public int orderCount(GamePhaseType phase) => orders(phase)?.Count ?? 0;

    /// <summary>Aircraft with the same way and the same task fly together.</summary>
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
