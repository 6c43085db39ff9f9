using System.Diagnostics;

namespace Orvane.Stage;

/// <summary>A layer of the map for shapes that rarely change, such as regions, borders and rivers. They are stored on the graphics card in
/// groups, so that drawing them is quick. Shapes that often move or fade should be in a MapLayer instead.</summary>
public class MapGround : MapLayer
{
    const float cellSize = 420;
    const double millisecondsPerFrame = 2;

    readonly Dictionary<(int order, int x, int y), Cell> cells = [];
    readonly List<Cell> inOrder = [];
    readonly List<Node> others = [];
    bool isSorted;

    // The thickness of lines changes only in steps when the user zooms. All lines must be drawn again for each new thickness, which is
    // slow.
    internal override float thickness => MathF.Pow(2, MathF.Round(MathF.Log2(base.thickness) * 2) / 2);

    sealed class Cell(int order)
    {
        public readonly int order = order;
        public readonly List<MapShape> shapes = [];
        public readonly Mesh mesh = new();
        public long mark;
        public float thickness;
    }

    internal override void childrenChanged()
    {
        isSorted = false;
        base.childrenChanged();
    }

    protected override void vanished(StageRoot stage)
    {
        foreach (var cell in inOrder)
            cell.mesh.Dispose();
        forget();
    }

    protected override void drawChildren(IPainter painter, in Matrix3x2 place)
    {
        if (!isSorted)
            sort();
        painter.place = place;
        long start = Stopwatch.GetTimestamp();
        foreach (var cell in inOrder)
        {
            if (!meets(cell, painter, place))
                continue;
            renew(cell, start);
            painter.mesh(cell.mesh);
        }
        if (inOrder.Find(cell => cell.mark == 0) is { } hidden)
            drawAhead(hidden, start);
        foreach (var node in others)
            node.draw(painter, place);
    }

    static bool meets(Cell cell, IPainter painter, in Matrix3x2 place)
    {
        foreach (var shape in cell.shapes)
            if (shape.reach.seenThrough(shape.toParent * place).meets(painter.seen))
                return true;
        return false;
    }

    /// <summary>Draws a part of the map that is not visible yet, as long as the current frame has time for it. Otherwise many parts could
    /// become visible at once, and drawing all of them would delay a frame.</summary>
    void drawAhead(Cell cell, long start)
    {
        foreach (var shape in cell.shapes)
        {
            if (isLate(start))
                return;
            shape.thickness = thickness;
            if (shape.visible)
                _ = shape.drawn;
        }
        renew(cell, start);
    }

    void renew(Cell cell, long start)
    {
        float thickness = this.thickness;
        // When this part of the map is drawn, a checksum of all its shapes is stored in `mark`. If the checksum is different now, a shape
        // has changed since. `mark` is 0 if this part has never been drawn.
        bool changed = cell.mark == 0 || cell.mark != markOf(cell);
        // If only the thickness of lines has changed, drawing can wait until a later frame has time. All other changes must be visible at
        // once.
        if (!changed && (cell.thickness == thickness || !cell.shapes.Exists(shape => shape.hasLines) || isLate(start)))
            return;
        cell.thickness = thickness;
        cell.mesh.clear();
        foreach (var shape in cell.shapes)
        {
            shape.thickness = thickness;
            if (shape.visible)
                shape.drawn.addTo(cell.mesh, shape.toParent, shape.alpha);
        }
        cell.mark = markOf(cell);
    }

    static bool isLate(long start) => Stopwatch.GetElapsedTime(start).TotalMilliseconds > millisecondsPerFrame;

    static long markOf(Cell cell)
    {
        long mark = 17;
        foreach (var shape in cell.shapes)
        {
            if (shape.isStale && shape.visible)
                return 0;
            mark = mark * 31 + shape.version;
            mark = mark * 31 + (shape.visible ? (int)(shape.alpha * 255) : -1);
            mark = mark * 31 + shape.toParent.GetHashCode();
        }
        return mark;
    }

    void sort()
    {
        var before = cells.ToArray();
        forget();
        foreach (var child in inDrawingOrder())
        {
            if (child is not MapShape shape)
            {
                others.Add(child);
                continue;
            }
            var middle = shape.position + shape.size / 2;
            var key = (shape.order, (int)MathF.Floor(middle.X / cellSize), (int)MathF.Floor(middle.Y / cellSize));
            if (!cells.TryGetValue(key, out var cell))
                cells[key] = cell = new(shape.order);
            cell.shapes.Add(shape);
        }
        // Parts of the map whose shapes are still the same keep their old drawing.
        foreach (var (key, old) in before)
            if (cells.TryGetValue(key, out var cell) && cell.shapes.SequenceEqual(old.shapes))
                cells[key] = old;
            else
                old.mesh.Dispose();
        inOrder.AddRange(cells.Values);
        inOrder.Sort((one, other) => one.order.CompareTo(other.order));
        isSorted = true;
    }

    void forget()
    {
        cells.Clear();
        inOrder.Clear();
        others.Clear();
        isSorted = false;
    }
}
