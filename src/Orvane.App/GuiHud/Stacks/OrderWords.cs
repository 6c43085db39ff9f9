namespace Orvane.App;

/// <summary>The texts for orders such as digging in: on the button for the order, in its tooltip, and in the log when it has been carried
/// out.</summary>
static class OrderWords
{
    public static string nameOf(StackOrder order) =>
        order switch
        {
            EntrenchOrder => "Entrench",
            CamouflageOrder => order.isUndo ? "Reveal" : "Hide",
            HiddenAttackOrder => "HiddenAttack",
            BombingOrder => order.isUndo ? "KeepBombs" : "Bomb",
            HelicopterOrder => order.isUndo ? "StayOut" : "GoHome",
            SplitOrder => "Split",
            DisbandOrder => "Disband",
            _ => "CancelProduction",
        };

    public static string of(OrderCarriedOut done)
    {
        // When an order has been carried out, `isUndo` already describes the opposite order, which the button offers next. For example, it
        // is true after a stack was hidden, because the stack can now be revealed. So the texts are swapped here.
        string name = done.order switch
        {
            CamouflageOrder => done.order.isUndo ? "Hide" : "Reveal",
            BombingOrder { isUndo: false } => "KeepBombs",
            BombingOrder => done.order.warning == null ? "Bomb" : "BombNothing",
            HelicopterOrder => done.order.isUndo ? "GoHome" : "StayOut",
            _ => nameOf(done.order),
        };
        return L.str($"Report_Order_{name}", string.Join(", ", done.units.Select(unit => L.str(unit.shortName))));
    }

    /// <summary>Returns a text with the chance that the bombs of these units hit. Units with the same chance are in the same
    /// line.</summary>
    public static string bombing(QV_UnitStack bombers) =>
        string.Join(
            '\n',
            bombers
                .GroupBy(BattleController.bombingHits)
                .Select(some =>
                    L.str("Order_BombChance", string.Join(", ", some.Select(unit => L.str(unit.shortName)).Distinct()), some.Key)
                )
        );
}
