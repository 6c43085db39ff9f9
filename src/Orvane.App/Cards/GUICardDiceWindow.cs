namespace Orvane.App;

/// <summary>The die that was rolled for a card, with the texts that explain its result. The rules have already rolled it, and the screen
/// only shows it.</summary>
sealed record CardDie(QV_Card card, string title, string message, int value)
{
    /// <summary>The faces from `from` to `to` on which the card's effect works or lasts, and the texts for both outcomes. Null if the die
    /// decides about a sum of money.</summary>
    public (int from, int to, string yes, string no)? range { get; init; }

    public bool isGood { get; init; }

    public static CardDie of(EffectDieRolled rolled) =>
        new(
            rolled.effect.card!,
            L.str("CardsGUI_EffectApplicationTest"),
            L.str(rolled.success ? "CardsGUI_EffectApplicationTest_Success" : "CardsGUI_EffectApplicationTest_Fail"),
            rolled.die
        )
        {
            range = (rolled.effect.minDice, rolled.effect.maxDice, L.str("CardsGUI_Works"), L.str("CardsGUI_Fails")),
            isGood = rolled.success,
        };

    public static CardDie of(DurationDieRolled rolled) =>
        new(
            rolled.effect.card!,
            L.str("CardsGUI_EffectContinueTest"),
            L.str(rolled.goesOn ? "CardsGUI_EffectContinueTest_Continue" : "CardsGUI_EffectContinueTest_Over"),
            rolled.die
        )
        {
            range = (rolled.effect.duration!.minRoll, rolled.effect.duration.maxRoll, L.str("CardsGUI_Lasts"), L.str("CardsGUI_Over")),
            isGood = rolled.goesOn,
        };

    public static CardDie of(QV_Card card, QV_NationSide side, int change) =>
        new(
            card,
            L.str("CardsGUI_RandomIncome_Title"),
            L.str("CardsGUI_RandomIncome_Message", L.str(side.name), Money.sum(Sums.change(change))),
            change
        )
        {
            isGood = change >= 0,
        };
}

/// <summary>Shows a card and the die that decides about its effect. In the player's own turn the player rolls the die. In the turns of
/// others it rolls by itself.</summary>
sealed class GUICardDiceWindow : Dialog<bool>
{
    const float cardScale = 1.3f;

    readonly CardDie shown;
    readonly bool isThrownByHand;
    readonly DiceButton die = new(134);
    readonly DieOdds odds = new();
    readonly Label message = new() { font = Cuts.row.sized(20), anchor = Anchor.top };
    readonly NextPhaseButton done;

    public GUICardDiceWindow(CardDie shown, bool isThrownByHand)
    {
        (this.shown, this.isThrownByHand) = (shown, isThrownByHand);
        done = new(L.str(isThrownByHand ? "CardsGUI_RollTheDie" : "CardsGUI_Done"), isThrownByHand ? die.click : null)
        {
            allowAIAutoPass = true,
            activateOnReturnKey = true,
            enabled = isThrownByHand,
            icon = isThrownByHand ? "dice" : "",
            stretch = Stretch.Width,
        };
        message.color = shown.isGood ? Palette.signal : Palette.alarm;
        showOdds();
        children.Add(
            new Node
            {
                size = new(842, 472),
                surface = GameTheme.panel,
                children =
                {
                    new CardFace(shown.card)
                    {
                        scale = new(cardScale),
                        pivot = Anchor.topLeft,
                        position = new(28),
                    },
                    new Column
                    {
                        anchor = Anchor.topRight,
                        margin = new(0, 26, 28, 28),
                        width = 442,
                        stretch = Stretch.Height,
                        children =
                        {
                            new Label(shown.title) { font = Cuts.title, anchor = Anchor.top },
                            new Node
                            {
                                height = 30,
                                anchor = Anchor.top,
                                children = { message },
                            },
                            new Space(),
                            new Row
                            {
                                anchor = Anchor.top,
                                gap = 26,
                                children = { die, odds },
                            },
                            new Space(),
                            done,
                        },
                    },
                },
            }
        );
    }

    void showOdds()
    {
        if (shown.range is not { } range)
        {
            odds.visible = false;
            return;
        }
        var (good, bad) = (DieOdds.Outcome.good, DieOdds.Outcome.bad);
        odds.show(new(range.no, range.from - 1, bad), new(range.yes, range.to, good), new(range.no, 9, bad));
    }

    /// <summary>Called when the die has come to rest.</summary>
    public Action? fallen { get; init; }

    protected override void loaded() => play().unawaited();

    async Task play()
    {
        // In the player's own turn, the die waits until the player presses it.
        if (isThrownByHand)
            await die.invite();
        done.enabled = false;
        await die.roll(shown.value);
        message.text = shown.message;
        odds.rolled = shown.value;
        fallen?.Invoke();
        // The button was used to roll the die. From now on it closes the window.
        (done.text, done.icon, done.clicked) = (L.str("CardsGUI_Done"), "", () => choose(true));
        done.enabled = true;
        done.glow(true);
    }

    // Return and Space first roll the die, and close the window when pressed again.
    protected override bool onKey(KeyPress press)
    {
        if (press is { key: Keys.Enter or Keys.Space, isPlain: true, repeated: false } && die.isEnabled)
        {
            die.click();
            return true;
        }
        return base.onKey(press);
    }
}
