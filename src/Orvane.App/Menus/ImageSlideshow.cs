namespace Orvane.App;

/// <summary>Shows several pictures one after another. The player can change them with arrows, or they change by themselves. If a file is
/// missing, a text is shown instead.</summary>
class ImageSlideshow : Node
{
    readonly Slot[] slots = [new(), new()];
    readonly Button previousGO,
        nextGO;
    List<string> srcImgPaths = [],
        substTexts = [];
    int curSlotIndex;
    Appointment? turning;

    public ImageSlideshow()
    {
        alpha = 0;
        touchable = false;
        previousGO = arrow("left", Anchor.left, onPreviousClicked);
        nextGO = arrow("right", Anchor.right, onNextClicked);
        children.Add([
            new Node
            {
                stretch = Stretch.Both,
                clip = true,
                children = { slots[0], slots[1] },
            },
            previousGO,
            nextGO,
        ]);
        updateControls();
    }

    /// <summary>Whether the next picture appears by itself after some seconds.</summary>
    public bool autoRotate { get; init; }
    public float displayDuration { get; init; } = 7.5f;

    /// <summary>Whether the arrows for the next and the previous picture are larger, as is needed for pictures that fill the
    /// screen.</summary>
    public bool isLarge
    {
        init
        {
            foreach (var arrow in (Button[])[previousGO, nextGO])
                (arrow.width, arrow.minHeight, arrow.margin) = (52, 72, (16, 0));
        }
    }

    public float transitionDuration { get; init; } = .5f;

    /// <summary>Called when another picture has been chosen.</summary>
    public Action? slid { get; set; }

    /// <summary>The index of the picture that is shown. -1 if none has been shown yet.</summary>
    public int curIndex { get; private set; } = -1;
    public bool shown { get; private set; }

    /// <summary>Sets the files of the pictures, and for each of them a text that is shown if the file is missing.</summary>
    public void init(IEnumerable<string> imgPaths, IEnumerable<string> texts)
    {
        (srcImgPaths, substTexts) = ([.. imgPaths], [.. texts]);
        updateControls();
    }

    public void show(bool state)
    {
        state &= srcImgPaths.Count > 0;
        if (state == shown)
            return;
        shown = touchable = state;
        turning?.cancel();
        curIndex = -1;
        curSlotIndex = 0;
        foreach (var slot in slots)
            slot.empty();
        if (state)
        {
            load(0);
            if (autoRotate)
                waitToTurn();
        }
        fadeTo(state ? 1 : 0, state ? GameTheme.guiMainMenuMenuFadeInTime : GameTheme.guiMainMenuMenuFadeOutTime);
    }

    public void onNextClicked() => slide(1);

    public void onPreviousClicked() => slide(-1);

    void slide(int way)
    {
        if (srcImgPaths.Count < 2)
            return;
        var last = slots[curSlotIndex];
        curSlotIndex = 1 - curSlotIndex;
        load((curIndex + way + srcImgPaths.Count) % srcImgPaths.Count);
        var next = slots[curSlotIndex];
        // If the player clicks quickly, the previous pictures may still be moving. They are stopped first.
        last.stopTweens();
        next.stopTweens();
        last.position = Vector2.Zero;
        next.position = new(way * size.X, 0);
        last.moveTo(new(-way * size.X, 0), transitionDuration);
        next.moveTo(Vector2.Zero, transitionDuration);
        if (autoRotate)
            waitToTurn();
    }

    void waitToTurn()
    {
        turning?.cancel();
        turning = stage?.clock.after(displayDuration, onNextClicked, this);
    }

    void load(int index)
    {
        curIndex = index;
        slots[curSlotIndex].show(srcImgPaths[index], substTexts.ElementAtOrDefault(index) ?? "");
        slid?.Invoke();
    }

    void updateControls() => previousGO.visible = nextGO.visible = srcImgPaths.Count > 1;

    static Button arrow(string icon, Vector2 side, Action clicked) =>
        new()
        {
            anchor = side,
            width = 38,
            look = GameTheme.button with { height = 56, padding = default },
            children = { Icons.image(icon, 18) },
            clicked = clicked,
        };

    sealed class Slot : Node
    {
        readonly Image picture = new() { stretch = Stretch.Both, fit = Fit.Cover };
        readonly Label words = new()
        {
            anchor = Anchor.center,
            wrap = true,
            align = Anchor.center,
            font = Cuts.heading,
            hasTags = false,
            margin = 48,
        };

        public Slot()
        {
            stretch = Stretch.Both;
            children.Add([picture, words]);
        }

        public void show(string path, string text)
        {
            picture.show(File.Exists(path) ? path : null);
            words.text = picture.picture == null ? text : "";
        }

        public void empty()
        {
            stopTweens();
            position = Vector2.Zero;
            picture.show(null);
            words.text = "";
        }
    }
}
