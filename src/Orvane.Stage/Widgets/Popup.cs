namespace Orvane.Stage;

/// <summary>A list or menu that opens in front of all screens. It closes when the user clicks elsewhere.</summary>
public class Popup : Node
{
    public Popup() => solid = true;

    public Action? closed { get; set; }

    /// <summary>Opens the popup below the node, or above it if there is no room.</summary>
    public void openAt(Node node)
    {
        var stage = node.stage ?? throw new InvalidOperationException("The node lies on no stage.");
        stage.popup?.close();
        stage.overlay.add(this);
        stage.popup = this;
        minWidth = node.size.X * node.toWindow.M11 / stage.scale;
        stage.layout();
        Vector2 top = node.windowPoint(Vector2.Zero) / stage.scale,
            bottom = node.windowPoint(new(0, node.size.Y)) / stage.scale;
        float y = bottom.Y + size.Y <= stage.size.Y || top.Y < size.Y ? MathF.Min(bottom.Y, stage.size.Y - size.Y) : top.Y - size.Y;
        position = new(Math.Clamp(bottom.X, 0, MathF.Max(0, stage.size.X - size.X)), MathF.Max(0, y));
    }

    public void close()
    {
        if (stage == null)
            return;
        remove();
        closed?.Invoke();
    }

    protected override void vanished(StageRoot stage)
    {
        if (stage.popup == this)
            stage.popup = null;
    }
}
