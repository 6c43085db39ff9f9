namespace Orvane.App;

/// <summary>The button for an order to the selected units. Its text names the order and the units, or says why the order is not possible
/// now.</summary>
sealed class UnitActionButton : Button
{
    public const float wide = 166;

    static readonly ControlStyle high = GameTheme.button with { height = 70, padding = (12, 0), pack = 0, gap = 12 };

    public UnitActionButton(StackOrder order, QV_UnitStack stack)
    {
        look = high;
        width = wide;
        string name = OrderWords.nameOf(order);
        var (icon, about) = looksOf(name);
        about = L.str("ActionButton_Tooltip_" + about);
        if (order is BombingOrder { isUndo: false, refusal: null })
            about += $"\n{OrderWords.bombing(order.units)}";
        string? objection = order.refusal ?? order.warning;
        string who =
            objection != null ? L.str(objection)
            : order.units.count == stack.count ? L.str("Order_WholeStack")
            : order.units.count == 1 ? L.str("Order_TheOneChosen")
            : L.str("Order_TheChosen", order.units.count);
        enabled = order.refusal == null;
        children.Add([
            Icons.image(icon, 24),
            new Column
            {
                stretch = Stretch.Width,
                children =
                {
                    new Label(L.str("Order_" + name))
                    {
                        font = Cuts.row,
                        lineHeight = 1.15f,
                        wrap = true,
                        stretch = Stretch.Width,
                    },
                    new Label(who)
                    {
                        font = Cuts.note.sized(13.5f),
                        lineHeight = 1.05f,
                        wrap = true,
                        color = objection == null ? Palette.secondary : Palette.alarm,
                    },
                },
            },
        ]);
        tipContent = Tooltip.of(() => (order.refusal ?? order.warning) is { } objected ? $"{about}\n{L.str(objected)}" : about);
    }

    static (string icon, string about) looksOf(string name) =>
        name switch
        {
            "Entrench" => ("entrench", "Entrench"),
            "Hide" => ("hidden", "Camouflage"),
            "Reveal" => ("reveal", "Camouflage"),
            "HiddenAttack" => ("attack", "HiddenAttack"),
            "Bomb" => ("bombing", "Bombard"),
            "KeepBombs" => ("no-bombing", "BombardCancel"),
            "GoHome" => ("airport", "HelicoReturnOrder"),
            "StayOut" => ("air", "HelicoStayOrder"),
            "Split" => ("split", "SplitStack"),
            "Disband" => ("disband", "Disband"),
            _ => ("undo", "CancelProduction"),
        };
}
