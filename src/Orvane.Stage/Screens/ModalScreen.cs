namespace Orvane.Stage;

/// <summary>Base class of screens that block everything behind them. What is behind becomes darker and gets no keys or clicks.</summary>
public class ModalScreen : Screen
{
    public override bool isModal => true;

    protected override Vector2 childAnchor => Anchor.center;

    protected override void paint(IPainter painter)
    {
        stage!.theme.shade.paint(painter, area);
        base.paint(painter);
    }

    protected override bool isSingleShape => false;
}
