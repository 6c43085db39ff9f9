namespace Orvane.App;

/// <summary>A siege: who lies before the walls and who holds them, on which faces
/// the structure surrenders and why, and the one die that decides.</summary>
sealed class GUIPhaseSiege : GUIScene
{
    const float side = 316,
        rim = 16,
        top = 112,
        upper = 284,
        resultDelay = 1.5f;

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
            counted("Siege_Besieges", siege.attackers),
            defender,
            counted("Siege_HoldsOut", siege.defenders)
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
        (cardWindow.place.size, cardWindow.place.anchor) = (new(223, 300), Anchor.top);
        cardWindow.changed = offerPlace;
        // Cards of earlier turns may still strengthen or weaken the walls.
        foreach (var one in siege.getModificators().list)
            if (sc.cards.cardWithEffectId(one.originObjectId) is { } inForce)
                add(inForce);
        update();
    }

    /// <summary>In a narrow window the reasons leave room for the die, and its faces stand closer.</summary>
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

    static string counted(string key, QV_UnitStack units)
    {
        int count = units.withoutCategory(UnitCategoryType.Leader).count;
        return L.str(
            count switch
            {
                0 when key == "Siege_HoldsOut" => "Siege_HoldsOut_None",
                1 => key + "_One",
                _ => key,
            },
            count
        );
    }

    QV_NationSide? attacker => sc.players.current?.nationSide;
    QV_NationSide? defender => sc.nationSides.sideFor(siege.structure!.nation);

    public override bool isPhaseScene => true;

    Node ground() =>
        new()
        {
            stretch = Stretch.Both,
            surface = new Flat(Palette.plain),
            clicked = pace.hurry,
            children =
            {
                picture(PathGameData.terrainBattleImage(siege.region?.terrain?.battleBackgroundImage)),
                picture(siege.structure!.isFortification ? PathGameData.siegeBattleImage : PathGameData.siegeTownImage),
            },
        };

    static Image picture(string file) =>
        new(AM.pictureFile(file) ?? "")
        {
            stretch = Stretch.Both,
            fit = Fit.Cover,
            touchable = false,
        };

    static Node panel(string heading, float height, params ReadOnlySpan<Node> content)
    {
        var column = new Column
        {
            stretch = Stretch.Both,
            gap = 10,
            children =
            {
                new Label(heading) { font = Cuts.heading, overflow = Overflow.Shrink },
            },
        };
        foreach (var part in content)
            column.add(part);
        return new()
        {
            size = new(side, height),
            surface = GameTheme.panel,
            padding = new(20, 12, 20, 16),
            children = { column },
        };
    }

    /// <summary>Masters of siegecraft stand first, two at most; who never fires has a list of his own.</summary>
    Node outside()
    {
        var leaders = siege.attackerSiegeLeaders.firstUnits(2);
        var list = new Column
        {
            gap = 10,
            stretch = Stretch.Width,
            children = { new UnitRanks([.. leaders, .. siege.attackerCombatUnits], 4, 10, 1.2f) },
        };
        if (!siege.attackerSupportUnits.isEmpty)
            list.children.Add([
                new Label(L.str("Battle_SupportLine")) { font = Cuts.caption, color = Palette.secondary },
                new UnitRanks(siege.attackerSupportUnits, 4, 10, 1.2f),
            ]);
        var node = panel(L.str("Siege_Outside"), upper, new ScrollView(list) { stretch = Stretch.Both });
        node.margin = new(rim, top, 0, 0);
        return node;
    }

    Node inside()
    {
        var garrison = siege.defenderCombatUnits;
        var commander = siege.defenders.leader(false, false, true, DomainType.All);
        var counter = new UnitFace(UnitForm.Counter);
        var shown = new QV_UnitStack(garrison);
        if (commander != null)
            shown.addUnit(commander);
        counter.show(shown);
        var node = panel(
            L.str("Siege_Inside"),
            upper,
            FightPlace.picture(siege.structure!, defender, 128),
            new Row
            {
                gap = 18,
                visible = !shown.isEmpty,
                margin = new(4, 10, 0, 0),
                children =
                {
                    counter,
                    new Column
                    {
                        gap = -2,
                        children =
                        {
                            new Label(commander == null ? L.str("Siege_Garrison") : L.str(commander.name)) { font = Cuts.row },
                            new Label(L.str("Siege_UnitsSteps", garrison.count, garrison.stepCount))
                            {
                                font = Cuts.caption,
                                color = Palette.secondary,
                            },
                        },
                    },
                },
            }
        );
        (node.anchor, node.margin) = (Anchor.topRight, new(0, top, rim, 0));
        return node;
    }

    Row sum() =>
        new()
        {
            stretch = Stretch.Width,
            margin = new(side + 2 * rim, top, side + 2 * rim, 0),
            height = upper,
            surface = GameTheme.panel,
            padding = new(23, 16, 23, 16),
            gap = 24,
            children =
            {
                allReasons,
                new Node
                {
                    width = 1,
                    stretch = Stretch.Height,
                    surface = new Flat(Palette.keyline),
                },
                new Column { stretch = Stretch.Both, children = { title, text, new Space(), dice, new Space() } },
            },
        };

    Node cardsOf(BattleRole role, QV_NationSide? of, float height)
    {
        bool attacks = role == BattleRole.Attacker;
        cards[role] = new Column
        {
            stretch = Stretch.Width,
            gap = 10,
            children =
            {
                new Label(L.str("Battle_NoCards")) { color = Palette.secondary, wrap = true },
            },
        };
        var node = panel(L.str("Siege_Cards", L.nameOf(of)), height, new ScrollView(cards[role]) { stretch = Stretch.Both });
        (node.anchor, node.margin) = (attacks ? Anchor.topLeft : Anchor.topRight, new(rim, top + upper + rim, rim, 0));
        return node;
    }

    /// <summary>Every reason with its value; their sum is what the die must not exceed.</summary>
    void update()
    {
        reasons.children.clear();
        reason(L.str("Siege_Walls"), siege.baseSurrenderValue, isBase: true);
        if (siege.terrainModificator != 0)
            reason(L.str("General_Terrain"), siege.terrainModificator);
        foreach (var one in siege.getModificators().list)
            if (one.valueAsInt() != 0)
                reason(GUIBattleHUDPlayer.causeOf(one), one.valueAsInt());
        int level = siege.surrenderValue,
            last = Math.Clamp(level, -1, 9);
        surrenderLevel.text = Sums.plain(level);
        title.text = level < 0 ? L.str("SiegePanel_Failed") : L.str(last == 0 ? "Siege_SurrendersOnZero" : "Siege_SurrendersUpTo", last);
        text.text = L.str(
            "Siege_Chances",
            siege.baseSurrenderValue,
            Sums.added(siege.terrainModificator + siege.totalSurrenderModificators),
            last + 1
        );
        odds.show([
            new(L.str("Siege_Face_Surrenders"), last, DieOdds.Outcome.good),
            new(L.str("Siege_Face_HoldsOut"), 9, DieOdds.Outcome.bad),
        ]);
    }

    void reason(string text, int value, bool isBase = false) =>
        reasons.add(
            new Row
            {
                stretch = Stretch.Width,
                children =
                {
                    new Label(text)
                    {
                        font = Cuts.caption.sized(15.5f),
                        color = isBase ? null : Palette.secondary,
                        overflow = Overflow.Cut,
                        stretch = Stretch.Width,
                    },
                    new Label(isBase ? Sums.plain(value) : Sums.added(value))
                    {
                        font = sums,
                        color = isBase ? null : Colors.variationColor(value),
                    },
                },
            }
        );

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

    /// <summary>The place for a card takes that of the words that there is none.</summary>
    void offerPlace()
    {
        cardWindow.place.visible = cardWindow.isOpen;
        if (cardWindow.place.parent?.children.OfType<Label>().FirstOrDefault() is { } nothing)
            nothing.visible = !cardWindow.isOpen;
    }

    IEnumerable<CardFace> faces => cards.all.SelectMany(place => place.children.OfType<CardFace>());

    void add(QV_Card card)
    {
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
            update();
            die.value = null;
            _ = die.invite();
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
        header.tell(L.str(decided.die == null ? "Siege_NoDie" : "Siege_DieDecided"));
        if (decided.die is { } value)
        {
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
