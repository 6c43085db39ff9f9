namespace Orvane.App;

static class NodeWords
{
    public static T with<T>(this T node, Vector2? anchor = null, Vector2? position = null)
        where T : Node
    {
        if (anchor != null)
            node.anchor = anchor;
        if (position is { } place)
            node.position = place;
        return node;
    }
}
