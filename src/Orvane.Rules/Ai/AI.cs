namespace Orvane.Rules;

/// <summary>Short way to the computer's move orders of the running game.</summary>
public static partial class AI
{
    public static void addOrder(QV_StackPath? order, GamePhaseType gamePhase) => GM.sc.moveOrders.addOrder(order, gamePhase);
    public static void clearOrders(GamePhaseType gamePhase) => GM.sc.moveOrders.clearOrders(gamePhase);
    public static List<QV_StackPath>? orders(GamePhaseType gamePhase) => GM.sc.moveOrders.orders(gamePhase);
}
