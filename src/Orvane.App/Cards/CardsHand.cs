namespace Orvane.App;

/// <summary>The player's cards as a fan along the lower edge of the screen. The card under the pointer is shown upright and in front of the
/// others.</summary>
sealed class CardsHand : Node
{
    const float time = .2f,
        untilFolded = 1,
        folded = .78f,
        apart = 8;

    readonly record struct Place(Vector2 at, float turn, float scale);

    readonly Label reason = new()
    {
        surface = new Framed(Palette.ink, Palette.alarm, 1.5f, 3),
        padding = (10, 6),
        font = Cuts.caption,
        color = Palette.paper,
        anchor = Anchor.bottom,
        touchable = false,
        visible = false,
        order = 200,
        maxWidth = 330,
        wrap = true,
    };
    readonly List<CardView> cards = [];
    CardView? front;
    double leftAt;

    /// <summary>Where the pointer was when it was last not on a card.</summary>
    Vector2 beside;

    public CardsHand()
    {
        stretch = Stretch.Both;
        solid = false;
        children.Add(reason);
    }

    /// <summary>The width of the screen that the fan of cards may take, in stage units.</summary>
    public float room
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            lay(time);
        }
    } = 960;

    /// <summary>The width that the fan needs to show all cards side by side, in stage units.</summary>
    public float wanted => cards.Count * (CardFace.wide + apart);

    /// <summary>Whether the hand becomes smaller by itself when neither the pointer nor the focus is on a card. Only the upper parts of the
    /// cards are then visible at the edge of the screen.</summary>
    public bool foldsItself { get; set; }

    public bool isFolded { get; private set; }

    /// <summary>Called when the player clicks a card that can be played, or presses Enter on it.</summary>
    public Action<QV_Card>? chosen { get; set; }

    /// <summary>Whether cards can be dragged out of the hand.</summary>
    public bool mayDrag { get; set; }

    /// <summary>The card that the player has chosen. It is shown in front of the others, unless the pointer or the focus is on another
    /// card.</summary>
    public QV_Card? selected
    {
        get;
        set
        {
            field = value;
            lay(time);
        }
    }

    /// <summary>Whether the cards can only be read and not be played. No card is greyed then, and the one in front shows when it can be
    /// played.</summary>
    public bool isForReading { get; init; }

    public IReadOnlyList<CardView> all => cards;

    /// <summary>Shows these cards as a fan. Cards that were already in the hand move to their new places. New cards move in from the node
    /// `pile`, or from below the screen.</summary>
    public void show(IEnumerable<QV_Card> hand, Func<QV_Card, string?>? obstacle = null, QV_Card? first = null, Node? pile = null)
    {
        List<QV_Card> wanted = [.. hand];
        foreach (var gone in cards.FindAll(one => !wanted.Contains(one.card)))
        {
            cards.Remove(gone);
            gone.remove();
        }
        foreach (var card in wanted)
        {
            if (cards.Exists(one => one.card == card))
                continue;
            var added = new CardView(card) { anchor = Anchor.bottom, position = new(0, CardFace.high + 40) };
            added.clicked = () => choose(added);
            added.dragged = () => pull(added);
            cards.Add(added);
            children.Add(added);
            if (pile != null && stage != null)
            {
                stage.layout();
                added.position += added.wayTo(pile);
            }
        }
        cards.Sort((one, other) => wanted.IndexOf(one.card) - wanted.IndexOf(other.card));
        for (int i = 0; i < cards.Count; i++)
        {
            cards[i].order = i;
            string? why = obstacle?.Invoke(cards[i].card);
            (cards[i].obstacle, cards[i].remark) = (isForReading ? null : why, why);
            cards[i].mustComeFirst = cards[i].card == first;
        }
        if (selected != null && !wanted.Contains(selected))
            selected = null;
        lay(time);
    }

    protected override void appeared()
    {
        isFolded |= foldsItself;
        lay(0);
        stage!.clock.eachFrame(_ => follow(), this);
    }

    void choose(CardView one)
    {
        if (one.obstacle == null)
            chosen?.Invoke(one.card);
        else
            one.shake(5, .25f).then(() => lay(time));
    }

    Drag? pull(CardView one)
    {
        if (!mayDrag || one.obstacle != null)
            return null;
        one.alpha = 0;
        return new(one.card)
        {
            ghost = one.ghost(),
            ended = drag =>
            {
                if (one.stage == null)
                    return;
                one.alpha = 1;
                if (drag.wasDropped)
                    return;
                // The card was not dropped on a valid place. It moves back into the hand from the place where the player has released it.
                one.position += one.parent!.ownPoint(drag.at) - one.parent.ownPoint(one.windowCenter);
                lay(time);
            },
        };
    }

    /// <summary>Brings the card under the pointer to the front. Called in every frame, so that this happens at once and not only when the
    /// pointer rests.</summary>
    void follow()
    {
        // While the player drags something, no card comes to the front, because it could cover the place where the player wants to drop it.
        // While the player moves the focus with keys, the pointer does not count: it may have been left where a card now comes to the front.
        var now =
            stage!.pointer.carried == null && stage.keyboard is not { showsFocus: true, wasLast: true }
                ? cards.Find(one => one.isUnderPointer)
                : null;
        // A folded hand stays folded if it appears under a pointer that rests, for example after a battle. It would only cover the map.
        if (now == null)
            beside = stage.pointer.at;
        else if (isFolded && beside == stage.pointer.at)
            now = null;
        // The card in front is larger and covers parts of its neighbours. So the place of the pointer is compared with the usual places of
        // the cards.
        now = now == null ? cards.Find(one => one.showsFocus) : restingAt(ownPoint(stage.pointer.at)) ?? now;
        if (now != null)
        {
            leftAt = stage.clock.now;
            isFolded = false;
        }
        else if (foldsItself && !isFolded && selected == null && stage.clock.now - leftAt > untilFolded)
        {
            isFolded = true;
            lay(time);
        }
        now ??= cards.Find(one => one.card == selected);
        if (now != front)
            bring(now);
    }

    CardView? restingAt(Vector2 point) =>
        cards.FindLast(one =>
        {
            var (at, turn, scale) = placeOf(cards.IndexOf(one), isForward: false);
            var middle = new Vector2(size.X / 2, size.Y - CardFace.high / 2) + at;
            var inside = Vector2.Transform(point - middle, Matrix3x2.CreateRotation(-turn * MathF.PI / 180)) / scale;
            return MathF.Abs(inside.X) <= CardFace.wide / 2 && MathF.Abs(inside.Y) <= CardFace.high / 2;
        });

    void bring(CardView? next)
    {
        front = next;
        lay(time);
    }

    void lay(float seconds)
    {
        int forward = front == null ? -1 : cards.IndexOf(front);
        var titles = titlesOfAll();
        for (int i = 0; i < cards.Count; i++)
        {
            var card = cards[i];
            card.isForward = i == forward;
            card.order = i == forward ? 100 : i;
            // The last card is not covered by another one, so its title may use the whole width.
            card.titles =
                i == forward ? null
                : i == cards.Count - 1 && titles != null ? titles with { room = CardFace.titleWide }
                : titles?.whole(L.str(card.card.name), stage!.fonts);
            var (at, turn, scale) = placeOf(i, i == forward);
            if (seconds <= 0 || stage == null)
                (card.position, card.rotation, card.scale) = (at, turn, new(scale));
            else
            {
                card.moveTo(at, seconds);
                card.turnTo(turn, seconds);
                card.scaleTo(scale, seconds);
            }
        }
        reason.visible = forward >= 0 && cards[forward].remark is { Length: > 0 };
        if (!reason.visible)
            return;
        reason.text = cards[forward].remark!;
        reason.position = placeOf(forward, isForward: true).at - new Vector2(0, CardFace.high * forwardScale - 4);
    }

    const float forwardScale = 1.1f;

    // The distance between neighbouring cards. If there is room, the cards do not overlap, because only then can their titles be read
    // completely.
    float step
    {
        get
        {
            float wide = CardFace.wide * (isFolded ? folded : 1);
            return cards.Count < 2 ? 0 : MathF.Min(wide + apart, (room - wide) / (cards.Count - 1));
        }
    }

    HandTitles? titlesOfAll()
    {
        // The cards of a fan are farther apart at their upper ends, so the visible part of each title is wider than `step`, the distance
        // between two cards. In a folded hand this difference is smaller.
        float opening = isFolded ? 1.03f : 1.08f;
        if (stage == null || cards.Count == 0)
            return null;
        float seen = cards.Count < 2 ? CardFace.wide : MathF.Min(CardFace.wide, step * opening / (isFolded ? folded : 1));
        return HandTitles.of([.. cards.Select(card => L.str(card.card.name))], seen - (CardFace.wide - CardFace.titleWide), stage.fonts);
    }

    // Returns the place of a card, with its angle and scale. It is measured from the middle of the screen's lower edge to the foot of the
    // card.
    Place placeOf(int index, bool isForward)
    {
        float x = (index - (cards.Count - 1) / 2f) * step;
        if (isForward)
            return new(new(x, -8 - CardFace.high * (forwardScale - 1) / 2), 0, forwardScale);
        float bend = x / 480;
        return isFolded ? new(new(x, 222 + 22 * bend * bend), 6 * bend, folded) : new(new(x, 86 + 60 * bend * bend), 15 * bend, 1);
    }
}
