namespace Orvane.App;

/// <summary>Short animations that draw attention to a change on the map. They end by themselves.</summary>
static class VisualEffects
{
    /// <summary>Animates a new node: it appears larger than usual and shrinks to its size.</summary>
    public static Tween growIn(Node node, float size = 1, float seconds = .6f)
    {
        node.scale = new(1.8f * size);
        return node.scaleTo(size, seconds, Ease.BackOut);
    }

    /// <summary>Animates a mark on the map as if it dropped from above to its place.</summary>
    public static Tween land(Node node)
    {
        node.scale = new(3);
        return node.scaleTo(1, .4f, Ease.BackOut);
    }

    /// <summary>Shows a small cloud of dust where a unit has disappeared. Calls `ended` when it is over.</summary>
    public static void dust(Map map, Vector2 place, Action? ended = null)
    {
        if (map.stage == null)
            ended?.Invoke();
        else
            map.effects.add(
                new Burst(Palette.paper, reach: 40, size: 12, seconds: .5f)
                {
                    position = place,
                    touchable = false,
                    ended = ended,
                }
            );
    }

    /// <summary>Makes a ring appear and disappear around this place on the map, as many times as given.</summary>
    public static void ring(Map map, Vector2 place, Color color, int times)
    {
        if (map.stage == null)
            return;
        var ring = map.effects.add(
            new Node
            {
                size = new(60, 58),
                surface = new Ring(color, 4, 9),
                position = place,
                touchable = false,
                alpha = 0,
            }
        );
        ring.fadeTo(1, .2f).backAndForth(2 * times).then(ring.remove);
    }

    /// <summary>Makes the region flash this many times. `seconds` is the time in which it becomes bright, and again the time in which it
    /// becomes dark.</summary>
    public static void blink(Map map, RegionView view, Color color, int times = 2, float seconds = .5f)
    {
        if (map.stage == null)
            return;
        var light = map.arrows.add(
            new MapArea(view.outline)
            {
                wash = color.faded(.45f),
                touchable = false,
                alpha = 0,
            }
        );
        light.fadeTo(1, seconds).backAndForth(2 * times).then(light.remove);
    }
}
