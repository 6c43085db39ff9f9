namespace Orvane.Stage;

/// <summary>Dims all below it and keeps keys and clicks to itself.</summary>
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
