namespace Orvane.Rules;

/// The moves that the computer has planned for this turn, by phase. The movement phases carry them out. Never saved.
public class OrderAI
{
    readonly Dictionary<GamePhaseType, List<QV_StackPath>> pOrdersTaken = [];

    /// The current player's turn has been planned. Not so after loading a game in the middle of it.
    public bool initialized { get; private set; }

    public void init() => initialized = true;

    /// A turn begins: what the last player ordered and could not carry out is not for this one's units.
    public void forget()
    {
        initialized = false;
        foreach (var taken in pOrdersTaken.Values)
            taken.Clear();
    }

    /// The list itself; none for a phase that never had an order.
    public List<QV_StackPath>? orders(GamePhaseType gamePhase) => pOrdersTaken.GetValueOrDefault(gamePhase);

    public int orderCount(GamePhaseType phase) => orders(phase)?.Count ?? 0;

    /// Aircraft with the same way and the same task fly together.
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
