namespace Orvane.App;

/// <summary>The screen of a siege. It shows the besiegers and the garrison, the modifiers, and the die with the faces on which the fortress
/// surrenders.</summary>
sealed partial class GUIPhaseSiege : GUIScene
{
    const float side = 316,
        rim = 16,
        top = 112,
        upper = 284,
        resultDelay = 1.5f,
        computerDie = 2;

    static readonly Font sums = new(18.5f, FontWeight.Bold, FontWidth.Condensed);

    readonly ZUN_PhaseSiege siege;
    readonly BattlePace pace;
    readonly FightHeader header;
    readonly Column reasons = new() { stretch = Stretch.Width, gap = 7 },
        allReasons;
    readonly Label surrenderLevel = new() { font = sums.sized(23) };
    readonly Label title = new()
    {
        font = Cuts.title.sized(29),
        anchor = Anchor.top,
        overflow = Overflow.Shrink,
    };
    readonly Label text = new()
    {
        font = Cuts.caption.sized(15.5f),
        color = Palette.secondary,
        anchor = Anchor.top,
    };
    readonly DiceButton die = new(134);
    readonly DieOdds odds = new();
    readonly Row dice;
    readonly GUIBattleRoundTitle roundTitle;
    readonly BothSides<Node> cards = new();
    readonly NextPhaseButton nextPhaseButton = new("")
    {
        anchor = Anchor.bottomRight,
        margin = rim,
        width = side,
        activateOnReturnKey = true,
        allowAIAutoPass = true,
        visible = false,
    };
    readonly CardWindow cardWindow = new(L.str("Siege_DropCard"), "siege");
    TaskCompletionSource? rolled;
    bool isOffered;

    public GUIPhaseSiege(GameScene game)
        : base(game)
    {
        siege = (ZUN_PhaseSiege)sc.phases.current;
        pace = new(this);
        roundTitle = new(pace)
        {
            anchor = Anchor.center,
            position = new(0, 212),
            order = 60,
        };
        dice = new()
        {
            gap = 30,
            anchor = Anchor.top,
            children = { die, odds },
        };
        allReasons = new()
        {
            stretch = Stretch.Height,
            children =
            {
                new ScrollView(reasons) { stretch = Stretch.Width, maxHeight = 200 },
                new ThinLine { margin = new(0, 8, 0, 0) },
                new Row
                {
                    stretch = Stretch.Width,
                    height = 38,
                    children =
                    {
                        new Label(L.str("Siege_SurrendersOn")) { font = sums },
                        new Space(),
                        surrenderLevel,
                    },
                },
            },
        };
        header = new(
            L.str("SiegePanel_Title", L.str(siege.structure!.name)),
            attacker,
            counted("Siege_Besieges", menOf(siege.attackers)),
            defender,
            counted("Siege_HoldsOut", menOf(siege.defenders))
        );
        header.tell(L.str("Siege_Order"));
        nextPhaseButton.clicked = press;
        die.clicked = press;
        children.Add([
            ground(),
            header,
            outside(),
            sum(),
            inside(),
            cardsOf(BattleRole.Attacker, attacker, 472),
            cardsOf(BattleRole.Defender, defender, 396),
            nextPhaseButton,
            roundTitle,
            cardWindow.done,
            cardWindow.hand,
        ]);
        (cardWindow.done.anchor, cardWindow.done.margin, cardWindow.done.width) = (Anchor.bottomRight, rim, side);
        cardWindow.done.look = GameTheme.nextButton;
        cardWindow.hand.order = 70;
        cardWindow.sound = game.signal;
        (cardWindow.place.size, cardWindow.place.anchor) = (new(223, 300), Anchor.top);
        cardWindow.changed = offerPlace;
        // Cards from earlier turns may still have an effect on this siege, so they are shown too.
        foreach (var one in siege.getModificators().list)
            if (sc.cards.cardWithEffectId(one.originObjectId) is { } inForce)
                add(inForce);
        update();
    }

    /// <summary>In a narrow window, makes the list of modifiers, the row with the faces of the die and the hand of cards
    /// narrower.</summary>
    protected override void arrangeContent(Rect room)
    {
        const float around = 2 * (side + 2 * rim) + 95,
            faces = 344;
        float free = room.width - around,
            beside = die.width + dice.gap;
        allReasons.width = Math.Clamp(free - beside - faces, 240, 300);
        odds.width = MathF.Min(faces, free - allReasons.width - beside);
        cardWindow.hand.room = room.width - 2 * (side + 2 * rim);
        base.arrangeContent(room);
    }

    QV_NationSide? attacker => sc.players.current?.nationSide;
    QV_NationSide? defender => sc.nationSides.sideFor(siege.structure!.nation);

    public override bool isPhaseScene => true;

    public override bool stepBack() => cardWindow.putBack() || base.stepBack();

    public override async Task show(IReadOnlyList<GameEvent> happened)
    {
        foreach (var one in happened)
            switch (one)
            {
                case SiegeCardsBegan { role: var role }:
                    bool attacks = role == BattleRole.Attacker;
                    cardWindow.place.remove();
                    cards[role].children.Insert(0, cardWindow.place);
                    cardWindow.place.visible = false;
                    await roundTitle.show(
                        attacks ? attacker : defender,
                        L.str(attacks ? "SiegePhase_BesiegerCards" : "SiegePhase_BesiegedCards")
                    );
                    break;
                case CardPlayed { card: var card }:
                    add(card);
                    update();
                    break;
                case EffectShown { feedback: var feedback }:
                    PlayedCards.cancel(faces, feedback);
                    break;
                case CardsShaken shaken:
                    foreach (var face in faces.Where(face => shaken.cards.Contains(face.card)))
                        _ = face.punch(.08f, .6f, 4);
                    break;
                case SurrenderValueChanged:
                    update();
                    break;
                case SiegeDecided decided:
                    await end(decided);
                    break;
            }
    }

    /// <summary>While the player may play a card, shows the place where it can be dropped. Otherwise shows the text that no cards were
    /// played.</summary>
    void offerPlace()
    {
        cardWindow.place.visible = cardWindow.isOpen;
        if (cardWindow.place.parent?.children.OfType<Label>().FirstOrDefault() is { } nothing)
            nothing.visible = !cardWindow.isOpen;
    }

    IEnumerable<CardFace> faces => cards.all.SelectMany(place => place.children.OfType<CardFace>());

    /// <summary>Shows a card among those of the besieger or of the besieged. A card of a third side is not shown here, but its effect is in
    /// the list of modifiers.</summary>
    void add(QV_Card card)
    {
        if (card.side != attacker && card.side != defender)
            return;
        var place = cards[card.side == attacker ? BattleRole.Attacker : BattleRole.Defender];
        place.children.OfType<Label>().FirstOrDefault()?.remove();
        if (!place.children.OfType<CardFace>().Any(face => face.card == card))
            place.add(new CardFace(card) { anchor = Anchor.top });
    }

    public override Task? ask(Question question) =>
        question switch
        {
            DieToThrow die => throwDie(die),
            CardToPlay card => cardWindow.ask(card),
            _ => null,
        };

    async Task throwDie(DieToThrow question)
    {
        if (stage != null)
        {
            isOffered = true;
            update();
            die.value = null;
            die.invite().unawaited();
            offer("Battle_RollDie", "dice");
            rolled = new(TaskCreationOptions.RunContinuationsAsynchronously);
            await rolled.Task;
            rolled = null;
            nextPhaseButton.enabled = false;
        }
        question.throwDie();
    }

    void offer(string text, string icon)
    {
        nextPhaseButton.visible = true;
        nextPhaseButton.ask(L.str(text), true, icon);
    }

    void press()
    {
        if (siege.attackerWon != null && rolled == null)
            onNextPhase();
        else
            rolled?.TrySetResult();
    }

    async Task end(SiegeDecided decided)
    {
        if (decided.die is { } value)
        {
            // Pauses before the die of a computer player, so that the besieged player can read the odds.
            if (!isOffered)
                await pace.pause(computerDie);
            await die.roll(value);
            odds.rolled = value;
            text.text = L.str("Siege_Rolled", value, siege.surrenderValue);
        }
        else
        {
            dice.visible = false;
            text.text =
                decided.forbidding is { } card ? L.str("Siege_Forbidden", L.str(card.name))
                : decided.succeeded ? L.str("Siege_Certain")
                : L.str("Siege_Hopeless");
        }
        header.tell(L.str(decided.die == null ? "Siege_NoDie" : "Siege_DieDecided"));
        game.sounds.tell(decided);
        (title.text, title.color) = (
            L.str(decided.succeeded ? "SiegePanel_Success" : "SiegePanel_Failed"),
            decided.succeeded ? Palette.signal : Palette.alarm
        );
        var victor = decided.succeeded ? attacker : defender;
        await roundTitle.show(
            victor,
            L.str(decided.succeeded ? "SiegeResult_Succeeded" : "SiegeResult_Failed"),
            L.str(decided.succeeded ? "Siege_FallsTo" : "Siege_StaysWith", L.str(siege.structure!.name), L.nameOf(victor)),
            resultDelay
        );
        offer("Siege_GoOn", "next-phase");
    }

    protected override bool onKey(KeyPress press)
    {
        if (
            cardWindow.isOpen
            || nextPhaseButton is { visible: true, enabled: true }
            || press is not { key: Keys.Enter or Keys.Space, isPlain: true, repeated: false }
        )
            return base.onKey(press);
        pace.hurry();
        return true;
    }

    protected override void closed()
    {
        rolled?.TrySetResult();
        cardWindow.close();
        base.closed();
    }
}
