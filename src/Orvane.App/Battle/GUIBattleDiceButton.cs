namespace Orvane.App;

/// <summary>The panel at the lower edge of a battle: the unit that fires, what each face of its die means, and the buttons. Between shots
/// it shows what else the player has to choose.</summary>
sealed class GUIBattleDiceButton : Node
{
    public const float wide = 496,
        high = 324;
    const int longText = 135;

    readonly Label title = new()
    {
        font = Cuts.heading.sized(25),
        overflow = Overflow.Shrink,
        maxWidth = wide - 48,
    };
    readonly Node flag = new() { size = new(41, 27), visible = false };
    readonly Label text = new()
    {
        font = Cuts.caption.sized(15.5f),
        color = Palette.secondary,
        wrap = true,
        align = Anchor.top,
        anchor = Anchor.top,
        maxWidth = wide - 48,
    };

    // The text below the buttons. It fills the place where the buttons for the dice are at other times.
    readonly Label note = new()
    {
        font = Cuts.caption.sized(15.5f),
        color = Palette.secondary,
        wrap = true,
        align = Anchor.center,
        anchor = Anchor.top,
        maxWidth = wide - 48,
        height = 60,
    };
    readonly DiceButton die = new(124);
    readonly DieOdds odds = new(278);
    readonly Row dice;
    readonly Button first = new(Icons.path("dice"), "")
    {
        look = GameTheme.nextButton,
        stretch = Stretch.Width,
        weight = 1.6f,
        minHeight = 54,
        shortcut = Keys.Enter,
    };
    readonly Button second = new(Icons.path("next-phase"), "")
    {
        stretch = Stretch.Width,
        minHeight = 54,
        shortcut = Keys.A,
    };
    readonly Row buttons;
    TaskCompletionSource<bool>? choice;

    /// <summary>Whether the panel waits for the player to press a button.</summary>
    public bool isAsking => choice != null;

    public GUIBattleDiceButton()
    {
        size = new(wide, high);
        surface = GameTheme.panel;
        padding = new(24, 12, 24, 16);
        dice = new()
        {
            gap = 26,
            anchor = Anchor.top,
            children = { die, odds },
        };
        var head = new Row
        {
            gap = 12,
            anchor = Anchor.top,
            children = { flag, title },
        };
        buttons = new()
        {
            gap = 10,
            stretch = Stretch.Width,
            children = { first, second },
        };
        first.clicked = () => choice?.TrySetResult(true);
        second.clicked = () => choice?.TrySetResult(false);
        die.clicked = () => choice?.TrySetResult(true);
        children.Add(new Column { stretch = Stretch.Both, children = { head, text, new Space(), dice, new Space(), buttons, note } });
        tell("", "");
    }

    /// <summary>Shows only text, without a die or buttons.</summary>
    /// <param name="asked">The side that has to choose. Its flag is shown beside the title.</param>
    public void tell(string title, string text, QV_NationSide? asked = null)
    {
        write(title, text, asked);
        dice.visible = buttons.visible = false;
        visible = title != "";
        height = 112;
    }

    void write(string title, string text, QV_NationSide? asked)
    {
        (this.title.text, this.text.text) = (Sums.begun(title), Sums.begun(text));
        (this.text.visible, note.visible) = (true, false);
        // Long texts have a smaller font, so that enough room is left for the die.
        this.text.font = Cuts.caption.sized(text.Length > longText ? 13.5f : 15.5f);
        flag.visible = asked != null;
        flag.children.clear();
        if (asked != null)
            flag.add(new FlagFace(SideLooks.of(asked)) { stretch = Stretch.Both });
    }

    /// <summary>Shows a die that will be rolled next, and what its faces mean.</summary>
    public void show(string title, string text, IReadOnlyList<DieOdds.Outcome> outcomes)
    {
        write(title, text, null);
        odds.show(outcomes);
        odds.rolled = null;
        visible = dice.visible = true;
        height = high;
    }

    /// <summary>Waits until the player presses a button. True: roll this die. False: roll all remaining dice of the step at once.</summary>
    public async Task<bool> offer(bool isOneOfMany)
    {
        die.value = null;
        die.invite().unawaited();
        second.tip = L.str("Battle_RollAll_Tip");
        return await ask(isOneOfMany ? "Battle_RollEach" : "Battle_RollDie", "dice", isOneOfMany ? "Battle_RollAll" : null);
    }

    /// <summary>Asks the player to choose between two buttons. Returns true for the `usual` one. The buttons are higher than those for the
    /// dice, and the other one has no letter key. Otherwise a player who is used to rolling all dice at once might choose it by
    /// mistake.</summary>
    public async Task<bool> choose(string title, string text, QV_NationSide? asked, string usual, string other, string otherIcon)
    {
        tell(title, "", asked);
        (note.text, note.visible, this.text.visible) = (text, true, false);
        height = GUIBattleLogViewer.high;
        (second.shortcut, second.tip) = (null, null);
        bool isUsual = await ask(usual, "confirm", other, otherIcon);
        second.shortcut = Keys.A;
        return isUsual;
    }

    async Task<bool> ask(string usual, string icon, string? other, string otherIcon = "next-phase")
    {
        if (stage == null)
            return true;
        first.text = L.str(usual);
        first.children.OfType<Image>().First().show(Icons.path(icon));
        second.visible = other != null;
        second.text = L.str(other);
        second.children.OfType<Image>().First().show(Icons.path(otherIcon));
        buttons.visible = buttons.enabled = true;
        choice = new(TaskCreationOptions.RunContinuationsAsynchronously);
        bool answer = await choice.Task;
        choice = null;
        buttons.enabled = false;
        return answer;
    }

    /// <param name="isHeard">Whether the die makes a sound. When many dice are rolled quickly one after another, only the first one
    /// should.</param>
    public async Task roll(int value, float seconds, bool isHeard = true)
    {
        await die.roll(value, seconds, isHeard);
        odds.rolled = value;
    }

    protected override void vanished(StageRoot stage) => choice?.TrySetResult(true);

    /// <summary>Returns what the faces of the die mean. Neighbouring faces with the same result are combined.</summary>
    public static List<DieOdds.Outcome> outcomesOf(IReadOnlyList<AttackResultType> faces)
    {
        List<DieOdds.Outcome> outcomes = [];
        for (int face = 0; face < faces.Count; face++)
            if (face == faces.Count - 1 || faces[face + 1] != faces[face])
                outcomes.Add(
                    faces[face] switch
                    {
                        AttackResultType.Hit => new(L.str("Battle_Face_Hit"), face, DieOdds.Outcome.good),
                        AttackResultType.Panic => new(L.str("Battle_Face_Panic"), face, Palette.alarm),
                        _ => new(L.str("Battle_Face_Miss"), face, DieOdds.Outcome.bad),
                    }
                );
        return outcomes;
    }
}
