namespace Orvane.Stage.Tests;

static class Some
{
    /// <summary>A stage with one screen that contains these nodes, after its first frame.</summary>
    public static StageHand stage(params Node[] nodes)
    {
        var hand = new StageHand(new StageRoot(new NoPictures()));
        var screen = hand.stage.screens.push(new Screen());
        foreach (var node in nodes)
            screen.add(node);
        hand.run();
        return hand;
    }

    sealed class NoPictures : IPictures
    {
        public Picture? get(string path) => path == "flag" ? new(path, 20, 10) : null;
    }
}

/// <summary>Records what is painted.</summary>
sealed class Notebook : IPainter
{
    public readonly List<string> texts = [],
        groups = [];
    public readonly List<Vertex> corners = [];
    public IEnumerable<Color> colors => corners.Select(corner => corner.color);

    public Matrix3x2 place { get; set; } = Matrix3x2.Identity;
    public float alpha { get; set; } = 1;
    public Rect seen { get; private set; } = new(0, 0, 1600, 900);

    readonly Stack<Rect> clips = new();

    public void triangles(ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> order, Picture? picture = null) =>
        this.corners.AddRange(corners);

    public void text(string text, Font font, Vector2 at, Color color) => texts.Add(text);

    public void beginClip(Rect area)
    {
        clips.Push(seen);
        seen = seen.common(area.seenThrough(place));
    }

    public void endClip() => seen = clips.Pop();

    public void beginFade(Rect area, float alpha) => groups.Add($"{alpha:0.0} {area.width:0} x {area.height:0}");

    public void endFade() => groups.Add("end");
}
