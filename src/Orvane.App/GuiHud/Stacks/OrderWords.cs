namespace Orvane.App;

/// <summary>The texts for an order: on its button, in its tooltip, and in the log after it has been carried out.</summary>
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
        // Once carried out, the order offers the opposite, so `isUndo` has changed and the names are swapped.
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

    /// <summary>Says how likely the bombs of these units are to hit. Units with the same chance share a line.</summary>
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
