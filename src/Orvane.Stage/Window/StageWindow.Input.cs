using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;
using Microsoft.Xna.Framework.Input;

namespace Orvane.Stage;

/// <summary>Passes events of the mouse and the keyboard on to the stage, one by one and in their order. It would not be enough to read the
/// state of the mouse once per frame, because quick clicks would be missed.</summary>
public sealed partial class StageWindow
{
    readonly Queue<Sdl.Event> happened = new();

    // Key presses that wait until all earlier events of the mouse have been handled. The framework reports keys first, so Escape could
    // otherwise come before the drag that it should cancel.
    readonly Queue<(uint type, Action tell)> keys = new();
    readonly Dictionary<Picture, MouseCursor> cursors = [];
    Sdl.Watch watch = null!;
    PointerShape? shown;
    int shownPicture = -1;
    double shapeSeconds;

    void follow()
    {
        stage.clipboard = new Sdl.Clipboard();
        watch = note;
        Sdl.addWatch(Marshal.GetFunctionPointerForDelegate(watch), 0);
        host.Window.KeyDown += (_, press) => keys.Enqueue((Sdl.keyDown, () => stage.keyboard.press(press.Key)));
        host.Window.KeyUp += (_, press) => keys.Enqueue((Sdl.keyUp, () => stage.keyboard.release(press.Key)));
        host.Window.TextInput += (_, typed) =>
        {
            if (!char.IsControl(typed.Character))
                keys.Enqueue((Sdl.letters, () => stage.keyboard.type(typed.Character.ToString())));
        };
    }

    void unfollow()
    {
        Sdl.removeWatch(Marshal.GetFunctionPointerForDelegate(watch), 0);
        foreach (var cursor in cursors.Values)
            cursor.Dispose();
    }

    int note(nint data, ref Sdl.Event one)
    {
        if (one.type == Sdl.windowChanged)
        {
            isLost = true;
            isMinimized =
                one.change == Sdl.minimized || isMinimized && one.change is not (Sdl.shown or Sdl.exposed or Sdl.maximized or Sdl.restored);
        }
        if (
            one.type is >= Sdl.mouseMoved and <= Sdl.mouseWheel or Sdl.keyDown or Sdl.keyUp or Sdl.letters
            || one is { type: Sdl.windowChanged, change: Sdl.pointerLeft or Sdl.focusLost }
        )
            happened.Enqueue(one);
        return 0;
    }

    void bring()
    {
        while (happened.TryDequeue(out var one))
            switch (one.type)
            {
                case Sdl.mouseMoved:
                    stage.pointer.moveTo(new(one.x, one.y));
                    break;
                case Sdl.keyDown or Sdl.keyUp or Sdl.letters:
                    bringKeys(one.type);
                    break;
                case Sdl.windowChanged when one.change == Sdl.focusLost:
                    stage.pointer.cancel();
                    stage.keyboard.releaseAll();
                    break;
                case Sdl.windowChanged:
                    // When the pointer has left the window, it no longer points at anything. But while something is dragged or a button is
                    // held down, the pointer keeps its last position.
                    if (stage.pointer.held == null && stage.pointer.carried == null)
                        stage.pointer.moveTo(new(-1));
                    break;
                case Sdl.mouseDown or Sdl.mouseUp:
                    if (buttonOf(one.button) is not { } button)
                        break;
                    stage.pointer.moveTo(new(one.x, one.y));
                    if (one.type == Sdl.mouseDown)
                        stage.pointer.press(button);
                    else
                        stage.pointer.release(button);
                    break;
                case Sdl.mouseWheel:
                    float steps = one.wheelExactY != 0 ? one.wheelExactY : one.wheelY;
                    if (steps != 0)
                        stage.pointer.wheel(steps);
                    break;
            }
        while (keys.TryDequeue(out var late))
            late.tell();
    }

    /// <summary>Passes the next waiting key event on to the stage if it is of this type. Typed letters are passed on together, up to the
    /// next event of another type.</summary>
    void bringKeys(uint type)
    {
        while (keys.TryPeek(out var next) && next.type == type)
        {
            keys.Dequeue().tell();
            if (type != Sdl.letters)
                return;
        }
    }

    static PointerButton? buttonOf(byte number) =>
        number switch
        {
            1 => PointerButton.Left,
            2 => PointerButton.Middle,
            3 => PointerButton.Right,
            _ => null,
        };

    void showPointer(float seconds)
    {
        var shape = stage.pointerShape;
        if (shape != shown)
        {
            shown = shape;
            shownPicture = -1;
            shapeSeconds = 0;
            if (shape == null)
                Mouse.SetCursor(MouseCursor.Arrow);
        }
        if (shape == null || shape.pictures.Count == 0)
            return;
        shapeSeconds += seconds;
        int next = shape.secondsEach > 0 ? (int)(shapeSeconds / shape.secondsEach) % shape.pictures.Count : 0;
        if (next == shownPicture)
            return;
        shownPicture = next;
        if (cursorOf(shape.pictures[next], shape.hotSpot) is { } cursor)
            Mouse.SetCursor(cursor);
    }

    MouseCursor? cursorOf(Picture picture, Vector2 hotSpot)
    {
        if (cursors.TryGetValue(picture, out var known))
            return known;
        if (picture.levels == null)
            picture.store?.load(picture);
        if (picture.levels is not { } levels)
            return null;
        // Undoes the multiplication of the colours by alpha, because the operating system needs the picture of the pointer without it.
        byte[] plain = [.. levels[0]];
        for (int i = 0; i < plain.Length; i += 4)
        for (int part = 0; part < 3; part++)
            if (plain[i + 3] > 0)
                plain[i + part] = (byte)Math.Min(255, plain[i + part] * 255 / plain[i + 3]);
        using var texture = new Texture2D(device, picture.width, picture.height);
        texture.SetData(plain);
        return cursors[picture] = MouseCursor.FromTexture2D(texture, (int)hotSpot.X, (int)hotSpot.Y);
    }
}
