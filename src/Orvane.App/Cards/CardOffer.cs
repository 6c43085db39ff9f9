namespace Orvane.App;

/// <summary>Cards that are shown to a player together, either only to read them or to choose some of them.</summary>
sealed record CardOffer(IReadOnlyList<QV_Card> cards, string title, string note)
{
    public int least { get; init; }
    public int most { get; init; }

    /// <summary>The key of the text on the button when enough cards have been chosen. Until then the button shows the text `missing`, with
    /// the number of cards that still have to be chosen.</summary>
    public string done { get; init; } = "CardsGUI_Done";
    public string missing { get; init; } = "";

    /// <summary>The key of the text on the button while no card has been chosen, for choices in which the player may also choose
    /// none.</summary>
    public string none { get; init; } = "";

    /// <summary>Whether the player decides in which order the chosen cards are put back on the draw pile. The card that is chosen first is
    /// put lowest.</summary>
    public bool isOrder { get; init; }
    public bool isFaceDown { get; init; }

    /// <summary>The player on whose draw pile the chosen cards are put back. Null if the choice is about something else.</summary>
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

    // Offers the upper cards of the draw pile, which the player puts back in another order. The card that would be drawn next comes first.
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
            string.Join(
                ", ",
                owners.Select(one => one.cardsInHand.count > 0 ? L.str(one.name) : L.str("CardsGUI_EmptyHand", L.str(one.name)))
            )
        );
}
