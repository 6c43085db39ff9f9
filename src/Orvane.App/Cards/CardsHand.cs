namespace Orvane.App;

/// <summary>Cards fanned along the lower edge of the screen. The one under the
/// pointer or the keys stands upright before the others, which make room.</summary>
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

    public CardsHand()
    {
        stretch = Stretch.Both;
        solid = false;
        children.Add(reason);
    }

    /// <summary>How much of the screen's width the fan may take.</summary>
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

    /// <summary>What they would take side by side.</summary>
    public float wanted => cards.Count * (CardFace.wide + apart);

    /// <summary>Folded, only the titles look over the edge. The pointer or
    /// the keys unfold it; it folds itself when they have gone.</summary>
    public bool foldsItself { get; set; }

    public bool isFolded { get; private set; }

    /// <summary>A click or Enter on a card that can be played.</summary>
    public Action<QV_Card>? chosen { get; set; }

    /// <summary>Whether a card may be pulled out of the hand.</summary>
    public bool mayDrag { get; set; }

    /// <summary>Stays in front whatever the pointer does.</summary>
    public QV_Card? selected
    {
        get;
        set
        {
            field = value;
            lay(time);
        }
    }

    /// <summary>Only to be looked at: a card in front says when it can be played, but none is greyed.</summary>
    public bool isForReading { get; init; }

    public IReadOnlyList<CardView> all => cards;

    /// <summary>Lays out this hand. Cards that are here already stay and move over; new ones come from `pile`, or from below.</summary>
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
                // It flies back from where it was let go.
                one.position += one.parent!.ownPoint(drag.at) - one.parent.ownPoint(one.windowCenter);
                lay(time);
            },
        };
    }

    /// <summary>The card in front changes at once, not only when the pointer rests.</summary>
    void follow()
    {
        var now = cards.Find(one => one.isUnderPointer) ?? cards.Find(one => one.showsFocus);
        if (now != null)
        {
            leftAt = stage!.clock.now;
            isFolded = false;
        }
        else if (foldsItself && !isFolded && selected == null && stage!.clock.now - leftAt > untilFolded)
        {
            isFolded = true;
            lay(time);
        }
        now ??= cards.Find(one => one.card == selected);
        if (now != front)
            bring(now);
    }

    void bring(CardView? next)
    {
        front = next;
        lay(time);
    }

    void lay(float seconds)
    {
        int forward = front == null ? -1 : cards.IndexOf(front);
        for (int i = 0; i < cards.Count; i++)
        {
            var card = cards[i];
            card.isForward = i == forward;
            card.order = i == forward ? 100 : i;
            var (at, turn, scale) = placeOf(i, forward);
            card.seen = i == forward || i == cards.Count - 1 ? CardFace.wide : MathF.Min(CardFace.wide, step / scale);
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
        reason.position = placeOf(forward, forward).at - new Vector2(0, CardFace.high * forwardScale - 4);
    }

    const float forwardScale = 1.1f;

    // Side by side where there is room: only then their titles can be read.
    float step
    {
        get
        {
            float wide = CardFace.wide * (isFolded ? folded : 1);
            return cards.Count < 2 ? 0 : MathF.Min(wide + apart, (room - wide) / (cards.Count - 1));
        }
    }

    float placeInRow(int index) => (index - (cards.Count - 1) / 2f) * step;

    // Places are those of the card's foot, measured from the middle of the lower edge.
    Place placeOf(int index, int forward)
    {
        float x = placeInRow(index);
        if (forward >= 0 && !isFolded)
            x = placeBeside(index, forward);
        if (index == forward)
            return new(new(x, -8 - CardFace.high * (forwardScale - 1) / 2), 0, forwardScale);
        float bend = x / 480;
        return isFolded ? new(new(x, 222 + 22 * bend * bend), 6 * bend, folded) : new(new(x, 86 + 60 * bend * bend), 15 * bend, 1);
    }

    /// <summary>Beside the card in front something of every other one is seen, and none leaves the room of the hand.</summary>
    float placeBeside(int index, int forward)
    {
        // From the middle of the card in front to that of one that begins where it ends.
        const float clear = CardFace.wide * (1 + forwardScale) / 2,
            least = 40;
        int last = cards.Count - 1,
            right = last - forward;
        float edge = MathF.Max(placeInRow(last), (room - CardFace.wide) / 2),
            // Those on the right lie above each other: where they need more room, it moves to the left.
            front = placeInRow(forward) - (right < 2 ? 0 : MathF.Max(0, placeInRow(forward) + clear + least * (right - 1) - edge));
        if (index == forward)
            return front;
        if (index > forward)
        {
            float apart = right < 2 ? 0 : Math.Clamp((edge - front - clear) / (right - 1), 0, step);
            return MathF.Min(edge, MathF.Max(placeInRow(index), front + clear + apart * (index - forward - 1)));
        }
        float nearest = MathF.Max(-edge, MathF.Min(placeInRow(forward - 1), front - CardFace.wide * (forwardScale - 1) / 2 - least));
        return forward == 1 ? nearest : float.Lerp(placeInRow(0), nearest, index / (forward - 1f));
    }
}
