namespace Orvane.Rules;

public sealed record CardPlayed(QV_Player player, QV_Card card) : GameEvent;

/// <summary>A die was rolled that decides whether an effect is applied at all.</summary>
public sealed record EffectDieRolled(CardEffect effect, int die, bool success) : GameEvent;

/// <summary>A die was rolled that decides whether an effect lasts another turn.</summary>
public sealed record DurationDieRolled(CardEffect effect, int die, bool goesOn) : GameEvent;

/// <summary>A consequence of an effect, which has already been carried out. `player` is the one who draws, chooses or looks at cards,
/// usually the one who played the card.</summary>
public sealed record EffectShown(CardEffectGUIFeedback feedback, QV_Player? player) : GameEvent;

/// <param name="wereChosen">Whether the player chose the cards from the deck, and so has already seen them.</param>
public sealed record CardsDrawn(QV_Player player, IReadOnlyList<QV_Card> cards, bool wereChosen = false) : GameEvent;

/// <summary>A card has searched a region for hidden enemies. `found` is empty if there were none.</summary>
public sealed record HiddenUnitsSought(QV_NationSide? by, QV_Region region, QV_UnitStack found) : GameEvent;

/// <summary>There was no card in the deck that the player could draw.</summary>
public sealed record NoCardToDraw(QV_Player player) : GameEvent;

/// <param name="chooser">The player who chose the cards: their owner, or an opponent if the effect of a card lets the opponent
/// choose.</param>
public sealed record CardsDiscarded(QV_Player owner, IReadOnlyList<QV_Card> cards, QV_Player chooser, DiscardReason reason) : GameEvent;

public enum DiscardReason
{
    HandLimit,
    CardEffect,
}

/// <summary>The player looks at the top cards of the deck. The last card of the list is on top.</summary>
public sealed record DeckExamined(QV_Player player, IReadOnlyList<QV_Card> cards) : GameEvent;

public sealed record CardsLeftPlay(IReadOnlyList<QV_Card> cards) : GameEvent;

/// <summary>The effects of these cards have just acted. The screens shake the cards.</summary>
public sealed record CardsShaken(IReadOnlyList<QV_Card> cards) : GameEvent;

/// <summary>The computer has answered a request for a player. Human players may want to see what it chose.</summary>
public sealed record ChoiceMade(UserSelectionRequest request, QV_Player player) : GameEvent;
