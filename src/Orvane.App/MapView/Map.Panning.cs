namespace Orvane.App;

// Moves the map when the player holds down certain keys or moves the pointer to an edge of the window.
partial class Map
{
    void pan(float seconds)
    {
        var keys = stage!.keyboard;
        var window = stage.size * stage.scale;
        var at = stage.pointer.at;
        // The map moves when the pointer is at an edge of the window. This does not happen while a mouse button is held, nor after a key
        // was pressed, because players who use the keyboard may have left the pointer at an edge.
        bool byEdge =
            !keys.wasLast
            && stage.pointer.held == null
            && stage.pointer.carried == null
            && at.X >= 0
            && at.Y >= 0
            && at.X <= window.X
            && at.Y <= window.Y;
        var zone = window * new Vector2(scrollPanZonePercentH, scrollPanZonePercentV) / 100;
        float across =
            InputManager.isHeld(keys, InputManager.moveMapRight) || byEdge && at.X > window.X - zone.X ? -1
            : InputManager.isHeld(keys, InputManager.moveMapLeft) || byEdge && at.X < zone.X ? 1
            : 0;
        float down =
            InputManager.isHeld(keys, InputManager.moveMapUp) || byEdge && at.Y < zone.Y ? 1
            : InputManager.isHeld(keys, InputManager.moveMapDown) || byEdge && at.Y > window.Y - zone.Y ? -1
            : 0;
        if (across != 0 || down != 0)
            onDragMap(new Vector2(across * scrollSpeedH, down * scrollSpeedV) * stage.scale * seconds);

        float steps =
            InputManager.isHeld(keys, InputManager.zoomIn) ? 1
            : InputManager.isHeld(keys, InputManager.zoomOut) ? -1
            : 0;
        if (steps != 0)
            onZoom(steps * SharedData.zoomKeySensibility * 4 * seconds, window / 2);
    }

    /// <summary>Moves the map one step when one of the keys for this is pressed. Needed while a message is open, because the map cannot see
    /// then whether keys are held down. False if the key does not move the map.</summary>
    public bool moveBy(KeyPress press)
    {
        const float seconds = .12f;
        // On some keyboards, plus can only be typed with Shift.
        if (press.control || press.alt || stage == null)
            return false;
        var way = new Vector2(
            ways(InputManager.moveMapLeft) - ways(InputManager.moveMapRight),
            ways(InputManager.moveMapUp) - ways(InputManager.moveMapDown)
        );
        int steps = ways(InputManager.zoomIn) - ways(InputManager.zoomOut);
        onDragMap(way * new Vector2(scrollSpeedH, scrollSpeedV) * stage.scale * seconds);
        if (steps != 0)
            onZoom(steps, stage.size * stage.scale / 2);
        return way != default || steps != 0;

        int ways(Keys[] keys) => keys.Contains(press.key) ? 1 : 0;
    }
}
