namespace Orvane.App;

/// <summary>Short effects that mark a change on the map. They end by themselves, or together with the node that they animate.</summary>
static class VisualEffects
{
    /// <summary>Animates something new that appears.</summary>
    public static Tween growIn(Node node, float size = 1, float seconds = .6f)
    {
        node.scale = new(1.8f * size);
        return node.scaleTo(size, seconds, Ease.BackOut);
    }

    /// <summary>Lets a mark drop into its place.</summary>
    public static Tween land(Node node)
    {
        node.scale = new(3);
        return node.scaleTo(1, .4f, Ease.BackOut);
    }

    /// <summary>Shows that a unit is gone, or has left its stack. Calls `ended` once.</summary>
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

    /// <summary>Shows a ring around a counter or a town, which appears and disappears this many times.</summary>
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

    /// <summary>Lights up the region this many times. `seconds` is the time to light up, and again to fade.</summary>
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
