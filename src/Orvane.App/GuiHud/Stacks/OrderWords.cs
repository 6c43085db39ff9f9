namespace Orvane.App;

/// <summary>The words for an order: on its button, in its tip, and in the log once it is carried out.</summary>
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
        // Carried out, an order that can be taken back offers the opposite.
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
}
