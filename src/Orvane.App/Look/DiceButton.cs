namespace Orvane.App;

/// <summary>A die that a click, Return or Space throws. What it shows was
/// drawn by the rules before; the tumbling is only to be looked at.</summary>
sealed class DiceButton : Control
{
    public const float normal = .5f,
        quick = .15f;
    const float faceTime = .05f,
        pulse = 1.6f;

    // Which faces flash by is a matter of looks: the dice of the war know nothing of it.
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

    /// <summary>Null: it has not been thrown yet.</summary>
    public int? value
    {
        get => face.value;
        set => (face.value, face.isAsleep) = (value, true);
    }

    public bool isRolling => rolling != null;

    /// <summary>It glows and waits for the player's press. Over at once when
    /// it is off the stage, so that no throw is waited for in vain.</summary>
    public Task invite()
    {
        if (stage == null)
            return Task.CompletedTask;
        enabled = true;
        face.isAsleep = false;
        press ??= new(TaskCreationOptions.RunContinuationsAsynchronously);
        return press.Task;
    }

    /// <summary>Tumbles for a while and shows the result. A second throw ends the first one at once.</summary>
    public Task roll(int result, float seconds = normal, bool isHeard = true)
    {
        land();
        // Another button may have thrown it: it no longer asks for a press.
        accept();
        if (stage == null)
        {
            value = result;
            return Task.CompletedTask;
        }
        // It is heard when it rolls, whoever throws it.
        if (isHeard)
            stage.controlClicked?.Invoke(this);
        var roll = rolling = new(result, new(TaskCreationOptions.RunContinuationsAsynchronously));
        tumble(roll, stage.clock.now + seconds);
        return roll.over.Task;
    }

    /// <summary>Ends the tumbling: the result shows.</summary>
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

    // The throw is heard by itself: no button sounds with it.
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
        // Its ring never goes out: that it can be thrown shows at every moment.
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
