namespace Orvane.App;

/// <summary>A die that the player can roll with a click, Enter or Space. The rules have already decided the result, and the rolling only
/// shows it.</summary>
sealed class DiceButton : Control
{
    public const float normal = .5f,
        quick = .15f;
    const float faceTime = .05f,
        pulse = 1.6f;

    // Chooses the faces that are shown while the die rolls. It must not use the random numbers of the rules, because the results of later
    // dice would then be different.
    static readonly Random looks = new();

    readonly DieFace face = new(null) { stretch = Stretch.Both, isAsleep = true };
    TaskCompletionSource? press;
    Roll? rolling;

    sealed record Roll(int result, TaskCompletionSource over);

    public DiceButton(float height = 132)
    {
        size = new(height * 30 / 34, height);
        look = new()
        {
            height = 0,
            padding = 0,
            pressShift = default,
            focus = new Drawn(paintRim, 16),
        };
        enabled = false;
        children.Add(face);
    }

    /// <summary>The result that the die shows. Null until it has been rolled.</summary>
    public int? value
    {
        get => face.value;
        set => (face.value, face.isAsleep) = (value, true);
    }

    public bool isRolling => rolling != null;

    /// <summary>Makes the die glow and waits until the player presses it. Also ends when the die is no longer on the screen, because nobody
    /// could press it then.</summary>
    public Task invite()
    {
        if (stage == null)
            return Task.CompletedTask;
        enabled = true;
        face.isAsleep = false;
        press ??= new(TaskCreationOptions.RunContinuationsAsynchronously);
        return press.Task;
    }

    /// <summary>Shows the die rolling for some time and then its result. If the die is still rolling from an earlier call, that roll ends
    /// at once.</summary>
    public Task roll(int result, float seconds = normal, bool isHeard = true)
    {
        land();
        // If the player has started the roll with another button, the die must stop asking to be pressed.
        accept();
        if (stage == null)
        {
            value = result;
            return Task.CompletedTask;
        }
        // The sound of the die is played here, because the roll may have been started without a click on the die.
        if (isHeard)
            stage.controlClicked?.Invoke(this);
        var roll = rolling = new(result, new(TaskCreationOptions.RunContinuationsAsynchronously));
        tumble(roll, stage.clock.now + seconds);
        return roll.over.Task;
    }

    /// <summary>If the die is still rolling, ends that and shows the result.</summary>
    public void land()
    {
        if (rolling is not { } roll)
            return;
        rolling = null;
        value = roll.result;
        roll.over.TrySetResult();
    }

    void tumble(Roll roll, double end)
    {
        if (rolling != roll)
            return;
        float left = (float)(end - stage!.clock.now);
        if (left <= 0)
        {
            land();
            return;
        }
        value = looks.Next(10);
        stage.clock.after(MathF.Min(faceTime, left), () => tumble(roll, end), this);
    }

    // Does not make the usual sound of a button, because `roll` plays the sound of the die.
    protected override void onClick()
    {
        accept();
        clicked?.Invoke();
    }

    void accept()
    {
        enabled = false;
        var waiting = press;
        press = null;
        waiting?.TrySetResult();
    }

    protected override void vanished(StageRoot stage)
    {
        base.vanished(stage);
        land();
        press?.TrySetResult();
        press = null;
    }

    protected override void paintOver(IPainter painter)
    {
        base.paintOver(painter);
        if (press == null)
            return;
        float before = painter.alpha;
        // The ring around the die becomes brighter and darker, but never disappears, so that the player always sees that the die can be
        // rolled.
        painter.alpha = before * (.75f - .25f * MathF.Cos((float)stage!.seconds * MathF.Tau / pulse));
        paintRim(painter, area);
        painter.alpha = before;
    }

    static void paintRim(IPainter painter, Rect area)
    {
        float unit = area.height / 34 * 1.13f;
        Span<Vector2> rim = [new(0, -17), new(14.8f, -8.6f), new(14.8f, 6.4f), new(0, 17), new(-14.8f, 6.4f), new(-14.8f, -8.6f)];
        foreach (ref var corner in rim)
            corner = area.center + corner * unit;
        painter.stroke(rim, 9, Palette.signal, closed: true);
    }
}
