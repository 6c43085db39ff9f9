namespace Orvane.App;

/// <summary>Cards laid out for a player: to be read, or some of them to be chosen.</summary>
sealed record CardOffer(IReadOnlyList<QV_Card> cards, string title, string note)
{
    public int least { get; init; }
    public int most { get; init; }

    /// <summary>What the button says when enough are chosen, and before; the number still missing goes into it.</summary>
    public string done { get; init; } = "CardsGUI_Done";
    public string missing { get; init; } = "";

    /// <summary>And while nothing is chosen though nothing has to be.</summary>
    public string none { get; init; } = "";

    /// <summary>Chosen in an order: the first one lies lowest.</summary>
    public bool isOrder { get; init; }
    public bool isFaceDown { get; init; }

    /// <summary>The chosen ones go under this player's draw pile.</summary>
    public QV_Player? pile { get; init; }

    public static CardOffer of(CardsToDiscard question) =>
        new(
            [.. question.cards],
            L.str("CardsGUI_DiscardMessage", question.min),
            L.str("CardsGUI_DiscardNote", question.cards.count, question.cards.count - question.min)
        )
        {
            least = question.min,
            most = question.max,
            done = "CardsGUI_DoneDiscarding",
            missing = "CardsGUI_DiscardMessage",
            pile = question.player,
        };

    public static CardOffer of(OpponentsCardsToDiscard question) =>
        new(
            [.. question.cards],
            L.str("CardsGUI_DiscardMessage", question.max),
            L.str("CardsGUI_OpponentsNote", string.Join(", ", question.opponents.Select(one => L.str(one.name))))
        )
        {
            most = question.max,
            none = "CardsGUI_DiscardNone",
            isFaceDown = question.backFace,
        };

    public static CardOffer of(CardsToDraw question) =>
        new([.. question.cards], L.str("CardsGUI_DrawMessage", question.min), L.str("CardsGUI_DrawNote"))
        {
            least = question.min,
            most = question.max,
            done = "CardsGUI_DoneChoosingDraw",
            missing = "CardsGUI_DrawMessage",
        };

    // The next card to be drawn stands first.
    public static CardOffer of(CardsToOrder question) =>
        new([.. question.cards.Reverse()], L.str("CardsGUI_OrderMessage", question.cards.count), L.str("CardsGUI_OrderNote"))
        {
            least = question.cards.count,
            most = question.cards.count,
            missing = "CardsGUI_OrderMessage",
            isOrder = true,
        };

    public static CardOffer drawn(IReadOnlyList<QV_Card> cards) =>
        new(cards, L.str("CardsGUI_Drawn", cards.Count), L.str("CardsGUI_DrawnNote")) { done = "CardsGUI_Take" };

    public static CardOffer lost(CardsDiscarded cards) =>
        new(cards.cards, L.str("CardsGUI_Lost", cards.cards.Count), L.str("CardsGUI_LostNote", L.str(cards.chooser.name)));

    public static CardOffer topOfDeck(IReadOnlyList<QV_Card> cards) =>
        new([.. cards.Reverse()], L.str("CardsGUI_TopOfPile", cards.Count), L.str("CardsGUI_TopOfPileNote"));

    public static CardOffer hands(IReadOnlyList<QV_Player> owners) =>
        new(
            [.. owners.SelectMany(one => one.cardsInHand)],
            L.str("CardsGUI_OpponentsHand"),
            string.Join(", ", owners.Select(one => L.str(one.name)))
        );
}
