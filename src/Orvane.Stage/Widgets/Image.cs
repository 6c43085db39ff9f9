namespace Orvane.Stage;

public enum Fit
{
    Stretch,
    Contain,
    Cover,
}

public enum FillFrom
{
    Left,
    Right,
    Top,
    Bottom,
}

/// <summary>A picture or a part of it. `color` tints it.</summary>
public class Image : Node
{
    string? path;

    public Image() { }

    public Image(string path) => this.path = path;

    public Image(Picture? picture) => this.picture = picture;

    public Picture? picture
    {
        get;
        set
        {
            if (field == value)
                return;
            path = null;
            field = value;
            relayout();
        }
    }

    /// <summary>Shows the picture in this file, or nothing if the file is missing or `path` is null.</summary>
    public void show(string? path)
    {
        if (this.path == path && path != null)
            return;
        picture = path == null ? null : stage?.pictures.get(path);
        this.path = path;
    }

    /// <summary>Whether the picture is a white icon, which takes the colour of the texts around it.</summary>
    public bool isIcon { get; set; }

    public Fit fit { get; set; } = Fit.Contain;

    /// <summary>The part of the picture to show, in its own pixels.</summary>
    public Rect? cut
    {
        get;
        set
        {
            field = value;
            relayout();
        }
    }

    /// <summary>Which part of the picture is visible, from 0 to 1. The rest is cut off. `fillFrom` is the edge at which the visible part
    /// begins.</summary>
    public float filled { get; set; } = 1;
    public FillFrom fillFrom { get; set; }

    protected override bool isSingleShape => !hasChildren && surface == null;

    protected override void appeared()
    {
        if (path is not { } wanted)
            return;
        picture = stage!.pictures.get(wanted);
        path = wanted;
    }

    protected override Vector2 measureContent(Vector2 room)
    {
        var size = cut?.size ?? picture?.size ?? Vector2.Zero;
        // If only the width or only the height is set, the other one is calculated so that the picture is not distorted.
        if (!float.IsNaN(width) && size.X > 0)
            size *= (width - padding.wide) / size.X;
        else if (!float.IsNaN(height) && size.Y > 0)
            size *= (height - padding.high) / size.Y;
        return Vector2.Max(size, base.measureContent(room));
    }

    protected override void paint(IPainter painter)
    {
        base.paint(painter);
        if (picture is not { } shown || filled <= 0)
            return;
        var tint = isIcon ? ink : color ?? Color.White;
        var room = area.shrink(padding);
        var source = cut ?? new Rect(Vector2.Zero, shown.size);
        if (source.isEmpty || room.isEmpty)
            return;
        var scale = room.size / source.size;
        if (fit == Fit.Contain)
        {
            var size = source.size * MathF.Min(scale.X, scale.Y);
            room = new(room.center - size / 2, size);
        }
        else if (fit == Fit.Cover)
        {
            var size = room.size / MathF.Max(scale.X, scale.Y);
            source = new(source.center - size / 2, size);
        }
        if (filled < 1)
            (room, source) = (part(room), part(source));
        painter.picture(shown, room, tint, source);
    }

    Rect part(Rect all) =>
        fillFrom switch
        {
            FillFrom.Left => all with { width = all.width * filled },
            FillFrom.Right => all with { x = all.right - all.width * filled, width = all.width * filled },
            FillFrom.Top => all with { height = all.height * filled },
            _ => all with { y = all.bottom - all.height * filled, height = all.height * filled },
        };
}
