namespace Orvane.App;

/// <summary>A row of cards, or two rows if there are more than seven. Above them is an empty place for each card that can be chosen. If
/// there is no room for these places, chosen cards stay in their row and get a mark. The answer is the list of the chosen cards, in the
/// order in which they were chosen.</summary>
sealed class GUICardChoice : Dialog<IReadOnlyList<QV_Card>>
{
    const float time = .25f,
        top = 101,
        foot = 812,
        placeScale = .94f,
        rise = 14,
        gapOfRows = 10;

    // How many cards fit beside each other in the narrowest window without covering each other's text.
    const int mostInRow = 7,
        mostPlaces = 4,
        mostPlacesBesidePile = 2;

    static readonly Vector2 placeSize = new(CardFace.wide * placeScale, CardFace.high * placeScale);

    readonly CardOffer offer;
    readonly List<CardView> cards = [],
        chosen = [];
    readonly List<DropPlace> places = [];
    readonly NextPhaseButton done;
    readonly Node drawPile;
    CardView? front;

    /// <summary>The width of the screen in stage units.</summary>
    float across = 1600;

    public GUICardChoice(CardOffer offer)
    {
        this.offer = offer;
        done = new("", confirm)
        {
            activateOnReturnKey = true,
            anchor = Anchor.bottomRight,
            margin = new(0, 0, 16, 16),
            width = 346,
        };
        drawPile = pile();
        children.Add(
            new Node
            {
                stretch = Stretch.Width,
                height = panelHigh,
                anchor = Anchor.top,
                margin = new(16, top, 16, 0),
                surface = GameTheme.panel,
                children = { words(), drawPile },
            }
        );
        for (int i = 0; i < offer.most && !isMarking; i++)
            places.Add(
                new DropPlace(textOf(i))
                {
                    size = placeSize,
                    anchor = Anchor.top,
                    isOpen = true,
                }
            );
        children.Add(places);
        foreach (var card in offer.cards)
        {
            var view = new CardView(card, offer.isFaceDown) { anchor = Anchor.top };
            view.clicked = () => take(view);
            cards.Add(view);
        }
        children.Add([.. cards, done]);
        update(0);
    }

    /// <summary>Whether the player only reads the cards and chooses none. There are no places for chosen cards then, and the cards are
    /// larger.</summary>
    bool isForReading => offer.most == 0;

    /// <summary>Whether chosen cards stay where they are and only get a mark, because there is no room for separate places.</summary>
    bool isMarking => !isForReading && (cardCount > mostInRow || offer.most > (offer.pile == null ? mostPlaces : mostPlacesBesidePile));

    float panelHigh => isForReading || isMarking ? 112 : 342;

    int cardCount => offer.cards.Count;

    Node words()
    {
        var title = new Label(offer.title) { font = Cuts.title.sized(34), wrap = true };
        string bottom =
            isMarking && offer.pile is { } owner ? $" {L.str("CardsGUI_DrawPile", owner.deck.count)}. {L.str("CardsGUI_ToTheBottom")}" : "";
        var note = new Label(offer.note + bottom) { wrap = true, color = Palette.secondary };
        var column = new Column { anchor = Anchor.center, children = { title, note } };
        if (isForReading || isMarking)
            title.anchor = note.anchor = Anchor.top;
        else
        {
            (note.maxWidth, note.lineHeight) = (330, 1.5f);
            (column.anchor, column.margin, column.width, column.gap) = (Anchor.left, new(28, 0, 0, 0), 400, 6);
        }
        return column;
    }

    Node pile() =>
        offer.pile is not { } owner || isMarking
            ? new Node()
            : new Row
            {
                anchor = Anchor.left,
                margin = new(pileAt, 0, 0, 0),
                gap = 36,
                children =
                {
                    Icons.image("move", 42, Palette.secondary),
                    new CardBack(SideLooks.of(owner.nationSide)) { size = new(148, 215) },
                    new Column
                    {
                        width = 230,
                        margin = new(-10, 0, 0, 0),
                        children =
                        {
                            new Label(L.str("CardsGUI_DrawPile", owner.deck.count)) { font = Cuts.heading.sized(24) },
                            new Label(L.str("CardsGUI_ToTheBottom")) { wrap = true, color = Palette.secondary },
                        },
                    },
                },
            };

    float pileAt => MathF.Min(1010, across - 532);

    protected override void arrangeContent(Rect room)
    {
        if (room.width != across)
        {
            across = room.width;
            drawPile.margin = new(pileAt, 0, 0, 0);
            update(0);
        }
        base.arrangeContent(room);
    }

    // Returns the text of an empty place: its number in the order in which the cards will be drawn. The card that is chosen first will be
    // drawn last.
    string textOf(int place) =>
        !offer.isOrder ? ""
        : place == offer.most - 1 ? $"{L.str("CardsGUI_Number", 1)}\n{L.str("CardsGUI_DrawnNext")}"
        : L.str("CardsGUI_Number", offer.most - place);

    protected override void loaded()
    {
        update(0);
        stage!.clock.eachFrame(_ => follow(), this);
        if (!isForReading)
            stage.keyboard.leadTo(cards.FirstOrDefault());
    }

    void follow()
    {
        // The card in front covers its neighbours. So the place of the pointer is compared with the places of the cards in the row, or the
        // player would miss the next ones. While the player moves the focus with keys, the pointer does not count.
        var now = stage!.keyboard is { showsFocus: true, wasLast: true } ? null : cards.Find(one => one.isUnderPointer);
        now = now == null ? cards.Find(one => one.showsFocus) : restingBeside(now, ownPoint(stage.pointer.at).X) ?? now;
        if (now == front)
            return;
        front = now;
        update(.1f);
    }

    /// <summary>Returns the card whose place is at this x, in the same row as the given card. Null if that card is not in a row.</summary>
    CardView? restingBeside(CardView card, float x)
    {
        var all = inRows;
        float y = placeOf(card).Y;
        return !all.Contains(card)
            ? null
            : all.FindLast(one =>
                placeOf(one) is var place && place.Y == y && MathF.Abs(x - size.X / 2 - place.X) <= CardFace.wide * rowScale / 2
            );

        Vector2 placeOf(CardView one) => rowAt(cards.IndexOf(one));
    }

    /// <summary>The cards below the panel.</summary>
    List<CardView> inRows => isMarking ? cards : [.. cards.Where(one => !chosen.Contains(one))];

    /// <summary>Chooses a card. If it was already chosen, it is put back instead. If the player has already chosen as many cards as
    /// allowed, the one that was chosen first is put back. If the cards are only for reading, a click closes the window.</summary>
    void take(CardView card)
    {
        if (offer.most == 0)
        {
            confirm();
            return;
        }
        if (!chosen.Remove(card))
        {
            if (chosen.Count == offer.most)
                chosen.RemoveAt(0);
            chosen.Add(card);
        }
        update(time);
        // If the player uses the keyboard and has chosen all cards, the focus moves on to the button.
        if (chosen.Count == offer.most)
            stage?.keyboard.leadTo(done);
    }

    bool isReady => chosen.Count >= offer.least;

    void confirm()
    {
        if (isReady)
            choose([.. chosen.Select(one => one.card)]);
    }

    void update(float seconds)
    {
        done.ask(
            !isReady ? L.str(offer.missing, offer.least - chosen.Count)
                : chosen.Count == 0 && offer.none != "" ? L.str(offer.none)
                : L.str(offer.done),
            isReady,
            "confirm"
        );
        for (int i = 0; i < places.Count; i++)
        {
            places[i].position = placeAt(i);
            // If there are many empty places, they overlap. The next one to be filled is above the others, so that its text can be read.
            places[i].order = i == chosen.Count ? 1 : 0;
            if (!offer.isOrder)
                places[i].text = i == chosen.Count && chosen.Count < offer.least ? L.str("CardsGUI_More", offer.least - chosen.Count) : "";
        }
        var row = inRows;
        var titles = titlesIn(row);
        foreach (var card in row)
        {
            // The place of a chosen card stays empty. If the other cards moved together, a quick second click could hit the wrong one.
            int place = cards.IndexOf(card);
            bool isCovered = (place + 1) % perRow != 0 && place + 1 < cardCount && row.Contains(cards[place + 1]);
            // The mark of a chosen card is at its upper right corner, where the next card would cover half of it.
            int order = chosen.Contains(card) ? 2 * cardCount - place : place;
            lay(card, order, rowAt(place) - new Vector2(0, card == front ? rise : 0), rowScale, seconds);
            card.titles = card == front || !isCovered ? null : titles?.whole(L.str(card.card.name), stage!.fonts);
        }
        for (int i = 0; i < chosen.Count && !isMarking; i++)
        {
            lay(chosen[i], i, placeAt(i), placeScale, seconds);
            chosen[i].titles = null;
        }
        foreach (var card in cards)
        {
            int place = chosen.IndexOf(card);
            card.number = offer.isOrder && place >= 0 ? offer.most - place : null;
            card.chosen = isMarking && place >= 0;
        }
    }

    /// <summary>Returns how the titles are written so that they can be read beside the next card. Null if the cards do not overlap.</summary>
    HandTitles? titlesIn(List<CardView> row)
    {
        if (stage == null || offer.isFaceDown || row.Count < 2)
            return null;
        float step = (rowAt(1) - rowAt(0)).X / rowScale;
        return step >= CardFace.wide
            ? null
            : HandTitles.of([.. row.Select(one => L.str(one.card.name))], step - (CardFace.wide - CardFace.titleWide), stage.fonts);
    }

    void lay(CardView card, int order, Vector2 at, float scale, float seconds)
    {
        card.isForward = card == front;
        card.order = card == front ? 100 : order;
        // Cards are scaled around their middle. So a card that becomes smaller must also be moved up, because its upper edge should stay in
        // the same place.
        at -= new Vector2(0, CardFace.high * (1 - scale) / 2);
        if (seconds <= 0)
        {
            // The card may still be moving to its place in the old size of the window.
            card.stopTweens();
            (card.position, card.scale) = (at, new(scale));
        }
        else
        {
            card.moveTo(at, seconds);
            card.scaleTo(scale, seconds);
        }
    }

    // Returns where a chosen card is placed, measured from the middle of the screen's upper edge.
    Vector2 placeAt(int place)
    {
        // The chosen cards are placed between the text on the left, which ends at this x, and the draw pile on the right.
        const float left = 440;
        float middle = offer.pile != null ? (left + pileAt - across) / 2 : 145,
            room = offer.pile != null ? pileAt - left : MathF.Min(1120, across - 480),
            step = offer.most < 2 ? 0 : MathF.Min(placeSize.X + 16, (room - placeSize.X) / (offer.most - 1));
        return new(middle + (place - (offer.most - 1) / 2f) * step, top + (panelHigh - placeSize.Y) / 2);
    }

    float rowRoom => MathF.Min(1500, across - 40);

    int rowCount => cardCount > mostInRow ? 2 : 1;
    int perRow => (cardCount + rowCount - 1) / rowCount;

    // The scale of the cards below the panel: as large as possible without overlapping.
    float rowScale =>
        rowCount == 1
            ? Math.Clamp((rowRoom / cardCount - 16) / CardFace.wide, .86f, isForReading ? 1.5f : 1.08f)
            : Math.Clamp((rowRoom / perRow - 4) / CardFace.wide, .85f, (foot - top - panelHigh - 3 * gapOfRows) / 2 / CardFace.high);

    Vector2 rowAt(int place)
    {
        int row = place / perRow,
            inRow = Math.Min(perRow, cardCount - row * perRow);
        float wide = CardFace.wide * rowScale,
            high = CardFace.high * rowScale,
            gap = perRow < 7 ? 33 : 4,
            step = perRow < 2 ? 0 : MathF.Min(wide + gap, (rowRoom - wide) / (perRow - 1)),
            all = rowCount * (high + gapOfRows) - gapOfRows;
        return new((place % perRow - (inRow - 1) / 2f) * step, (top + panelHigh + foot - all) / 2 + row * (high + gapOfRows));
    }
}
