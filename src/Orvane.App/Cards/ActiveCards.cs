namespace Orvane.App;

/// <summary>Small views of the cards of all sides that still have an effect, and how long it lasts.</summary>
sealed class ActiveCards : Column
{
    const float small = .6f,
        shownHeight = 100;

    readonly ScenarioController sc;
    readonly Row row = new() { gap = 6 };
    readonly ScrollView list;
    readonly Label none = new(L.str("CardsGUI_NoneAtWork")) { color = Palette.secondary };
    readonly List<Shown> shown = [];

    sealed record Shown(QV_Card card, Node face, Label time);

    public ActiveCards(ScenarioController sc)
    {
        this.sc = sc;
        gap = 8;
        stretch = Stretch.Width;
        children.Add([
            new Label(L.str("CardsGUI_StillAtWork")) { font = Cuts.row.sized(18.5f) },
            none,
            list = new(row) { stretch = Stretch.Width, scrolls = Stretch.Width },
        ]);
    }

    public void update()
    {
        List<QV_Card> now = sc.cards.activeCards.ToList();
        if (!now.SequenceEqual(shown.Select(one => one.card)))
            show(now);
        foreach (var (card, _, time) in shown)
            time.text = CardWords.howLong(card, sc);
    }

    void show(List<QV_Card> now)
    {
        row.children.clear();
        shown.Clear();
        foreach (var card in now)
        {
            // Shows only the upper part of the card, with its title and picture. The tooltip shows the whole card.
            var face = new Node
            {
                size = new(CardFace.wide * small, shownHeight),
                clip = true,
                solid = true,
                tipContent = () => new CardFace(card),
                children =
                {
                    new CardFace(card) { scale = new(small), pivot = Vector2.Zero },
                },
            };
            var time = new Label { font = Cuts.note, color = Palette.secondary };
            shown.Add(new(card, face, time));
            row.add(
                new Column
                {
                    anchor = Anchor.top,
                    gap = 4,
                    children = { face, time },
                }
            );
        }
        none.visible = now.Count == 0;
    }

    public void shake(IEnumerable<QV_Card> cards)
    {
        foreach (var (card, face, _) in shown)
            if (cards.Contains(card))
            {
                list.reveal(face);
                _ = face.punch(.12f, .6f, 4);
            }
    }
}

/// <summary>The draw pile of a player, with the number of cards left in it.</summary>
sealed class DrawPile : Node
{
    readonly Label count = new() { font = Cuts.heading, anchor = Anchor.top },
        note =
            new()
            {
                font = Cuts.note,
                color = Palette.secondary,
                anchor = Anchor.top,
            };
    readonly Node back = new() { anchor = Anchor.top };

    public DrawPile()
    {
        size = new(180, 242);
        solid = true;
        children.Add([
            back,
            new Column
            {
                anchor = Anchor.bottom,
                stretch = Stretch.Width,
                height = 74,
                padding = (8, 12),
                surface = GameTheme.panel,
                children = { count, note },
            },
        ]);
    }

    public void show(QV_Player player, ScenarioController sc)
    {
        visible = true;
        back.children.clear();
        back.add(new CardBack(SideLooks.of(player.nationSide)) { size = new(158, 230) });
        count.text = L.str("CardsGUI_DrawPile", player.deck.count);
        note.text = L.str("CardsGUI_EachTurn", sc.current?.normalCardDrawnPerTurn ?? 0);
    }
}
