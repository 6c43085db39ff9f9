namespace Orvane.App;

/// <summary>The cards that were played in a fight, the latest on the right.</summary>
sealed class PlayedCards : Node
{
    const float largest = .78f,
        leastToRead = .57f,
        shownHeight = 167,
        gap = 11;

    readonly Row row = new() { gap = gap };
    readonly DropPlace place;
    float part = largest;
    readonly Label nothing = new(L.str("Battle_NoCards")) { color = Palette.secondary, margin = new(0, 12, 0, 0) };
    readonly ScrollView view;

    /// <summary>Creates the panel. The player can drop the next card at `place`, which is visible only while a card may be
    /// played.</summary>
    public PlayedCards(DropPlace place)
    {
        this.place = place;
        place.widenTo(this);
        size = new(GUIBattleLogViewer.wide, GUIBattleLogViewer.high);
        surface = GameTheme.panel;
        padding = new(20, 10, 20, 14);
        view = new(row) { stretch = Stretch.Both, scrolls = Stretch.Width };
        children.Add(
            new Column
            {
                stretch = Stretch.Both,
                gap = 8,
                children =
                {
                    new Label(L.str("Battle_CardsHere")) { font = Cuts.row.sized(19) },
                    new Row
                    {
                        stretch = Stretch.Both,
                        gap = gap,
                        children =
                        {
                            new Node { stretch = Stretch.Both, children = { nothing, view } },
                            place,
                        },
                    },
                },
            }
        );
    }

    public void add(QV_Card card)
    {
        nothing.visible = false;
        row.add(
            new Node
            {
                clip = true,
                tipContent = () => new CardFace(card),
                children = { new CardFace(card) { pivot = Anchor.topLeft } },
            }
        );
        fit();
        view.scrollToEnd();
    }

    void fit()
    {
        foreach (var face in faces)
            (face.scale, face.parent!.size) = (new(part), part * new Vector2(CardFace.wide, shownHeight));
    }

    /// <summary>Makes the cards smaller if there are many. If they would be too small to read, the player can scroll to the rest of
    /// them.</summary>
    protected override void arrangeContent(Rect room)
    {
        float free = room.width + gap - (place.visible ? place.width + gap : 0);
        int most = (int)(free / (leastToRead * CardFace.wide + gap)),
            shown = Math.Max(1, Math.Min(most, row.children.Count));
        float fitting = MathF.Min(largest, (free / shown - gap) / CardFace.wide);
        // If a part of the next card would be visible, the view is made narrower.
        float spare = shown < row.children.Count ? MathF.Max(0, free - shown * (fitting * CardFace.wide + gap)) : 0;
        bool isNew = fitting != part || view.margin.right != spare;
        part = fitting;
        view.margin = new(0, 0, spare, 0);
        if (isNew)
            fit();
        base.arrangeContent(room);
        if (isNew)
            view.offset = view.farthest;
    }

    public IEnumerable<CardFace> faces => row.children.SelectMany(place => place.children.OfType<CardFace>());

    /// <summary>Shakes cards that have just had an effect.</summary>
    public void shake(IReadOnlyList<QV_Card> acting)
    {
        foreach (var face in faces.Where(face => acting.Contains(face.card)))
        {
            view.reveal(face.parent!, .2f);
            face.parent!.punch(.12f, .6f, 4);
        }
    }

    /// <summary>Turns cancelled cards grey. They stay visible, but have no effect any more.</summary>
    public static void cancel(IEnumerable<CardFace> faces, CardEffectGUIFeedback feedback)
    {
        if (feedback is { type: CardEffectGUIFeedbackType.CanceledCards, targetObjects: { } gone })
            foreach (var face in faces)
                face.isGrey |= gone.Contains(face.card);
    }
}
