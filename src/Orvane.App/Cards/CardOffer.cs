namespace Orvane.App;

/// <summary>Cards that are shown to a player, either to be read or to choose some of them.</summary>
sealed record CardOffer(IReadOnlyList<QV_Card> cards, string title, string note)
{
    public int least { get; init; }
    public int most { get; init; }

    /// <summary>The key of the button's text once enough cards are chosen. Before that the text is `missing`, with the
    /// number of cards still to choose.</summary>
    public string done { get; init; } = "CardsGUI_Done";
    public string missing { get; init; } = "";

    /// <summary>The key of the button's text while no card is chosen, if none has to be.</summary>
    public string none { get; init; } = "";

    /// <summary>Whether the order of the chosen cards matters. The first one is put lowest in the pile.</summary>
    public bool isOrder { get; init; }
    public bool isFaceDown { get; init; }

    /// <summary>The player under whose draw pile the chosen cards are put. Null if they are not put there.</summary>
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

    // The card that would be drawn next is shown first.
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
