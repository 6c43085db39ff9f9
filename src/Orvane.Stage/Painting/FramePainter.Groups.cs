namespace Orvane.Stage;

/// <summary>Draws nodes that fade as one picture. Everything inside such a node is collected in a group. The groups are drawn first, onto a
/// texture that they share, and the frame then shows their part of it with the right transparency.</summary>
public sealed partial class FramePainter
{
    internal record struct Call
    {
        public Sheet sheet;
        public int first,
            count;

        /// <summary>The stored triangles that this call draws. Null if it draws triangles of the current frame. `spot` is the place of the
        /// picture that belongs to them.</summary>
        public Mesh.Part? mesh;
        public Spot spot;
        public Matrix3x2 place;
        public float alpha;
        public Rect edge;
    }

    internal sealed class Group
    {
        public readonly List<Call> calls = [];

        /// <summary>The part of the window that the group covers, in pixels. `at` is the place on the shared texture where the group is
        /// drawn.</summary>
        public Rect area;
        public Vector2 at;
        public FadeSheet? sheet;
        public float alpha;
    }

    /// <summary>A texture onto which several groups are drawn before the frame itself. Groups can contain other groups. Each level of
    /// nesting has a texture of its own, because inner groups must be drawn before the groups around them.</summary>
    internal sealed class FadeSheet(int width, int height, int depth) : Sheet(width, height)
    {
        public int depth { get; } = depth;
        public readonly List<Group> groups = [];
        float x,
            y,
            high;

        public void clear()
        {
            groups.Clear();
            x = y = high = 0;
        }

        public bool take(Group group)
        {
            if (x + group.area.width > width)
                (x, y, high) = (0, y + high, 0);
            if (y + group.area.height > height)
                return false;
            group.at = new(x, y);
            group.sheet = this;
            x += group.area.width;
            high = MathF.Max(high, group.area.height);
            groups.Add(group);
            return true;
        }
    }

    readonly List<Group> spareGroups = [];
    readonly Stack<(Group group, float alpha)> open = new();
    readonly List<FadeSheet> fadeSheets = [];
    int usedGroups,
        callStart;
    Group current = new();

    internal Group whole { get; private set; } = new();

    /// <summary>The textures onto which groups are drawn in this frame, in the right order.</summary>
    internal IEnumerable<FadeSheet> usedFadeSheets =>
        fadeSheets.Where(sheet => sheet.groups.Count > 0).OrderByDescending(sheet => sheet.depth);

    internal bool hasFades => usedGroups > 1;

    public void beginFade(Rect area, float alpha)
    {
        closeCall();
        open.Push((current, this.alpha));
        var group = takeGroup();
        group.alpha = alpha * this.alpha;
        var pixels = area.seenThrough(toPixels).common(seen);
        float left = MathF.Floor(pixels.x) - 1,
            top = MathF.Floor(pixels.y) - 1;
        group.area = new(left, top, MathF.Ceiling(pixels.right) + 1 - left, MathF.Ceiling(pixels.bottom) + 1 - top);
        current = group;
        this.alpha = 1;
    }

    public void endFade()
    {
        closeCall();
        var group = current;
        (current, alpha) = open.Pop();
        if (group.calls.Count == 0)
            return;
        var sheet = sheetFor(group);
        byte strength = (byte)(255 * Math.Clamp(group.alpha, 0, 1) + .5f);
        var scale = new Vector2(sheet.width, sheet.height);
        quad(sheet, group.area.corner, group.area.size, (uint)(strength * 0x01010101), group.at / scale, group.area.size / scale);
    }

    void beginGroups()
    {
        usedGroups = 0;
        open.Clear();
        clips.Clear();
        turned.Clear();
        callStart = 0;
        int wide = (int)window.width + 2,
            high = (int)window.height + 2;
        foreach (var sheet in fadeSheets)
        {
            sheet.clear();
            if (sheet.width != wide || sheet.height != high)
                sheet.texture?.Dispose();
        }
        fadeSheets.RemoveAll(sheet => sheet.width != wide || sheet.height != high);
        current = whole = takeGroup();
    }

    Group takeGroup()
    {
        if (usedGroups == spareGroups.Count)
            spareGroups.Add(new());
        var group = spareGroups[usedGroups++];
        group.calls.Clear();
        group.sheet = null;
        return group;
    }

    FadeSheet sheetFor(Group group)
    {
        foreach (var sheet in fadeSheets)
            if (sheet.depth == open.Count && sheet.take(group))
                return sheet;
        var added = new FadeSheet((int)window.width + 2, (int)window.height + 2, open.Count);
        fadeSheets.Add(added);
        added.take(group);
        return added;
    }

    void use(Sheet wanted)
    {
        if (wanted == sheet)
            return;
        closeCall();
        sheet = wanted;
    }

    void closeCall()
    {
        if (orderCount > callStart && sheet != null)
        {
            current.calls.Add(
                new()
                {
                    sheet = sheet,
                    first = callStart,
                    count = orderCount - callStart,
                    alpha = 1,
                }
            );
            callCount++;
        }
        callStart = orderCount;
    }

    public void mesh(Mesh mesh)
    {
        if (alpha <= 0 || !mesh.reach.seenThrough(toPixels).meets(seen))
            return;
        if (turned.Count > 0)
        {
            mesh.paint(this);
            return;
        }
        closeCall();
        foreach (var part in mesh.parts)
        {
            var spot = new Spot(atlas.first, Atlas.white, Vector2.Zero);
            if (part.picture != null && !find(part.picture, part.corners, out spot))
                continue;
            current.calls.Add(
                new()
                {
                    sheet = spot.sheet,
                    mesh = part,
                    spot = spot,
                    place = toPixels,
                    alpha = alpha,
                    edge = clips.Count > 0 ? edge : window,
                }
            );
            callCount++;
        }
    }
}
