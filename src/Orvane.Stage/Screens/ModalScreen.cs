namespace Orvane.Stage;

/// <summary>A screen that dims everything below it and keeps keys and clicks from it.</summary>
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
