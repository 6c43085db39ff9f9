namespace Orvane.Rules;

public sealed record CardPlayed(QV_Player player, QV_Card card) : GameEvent;

/// <summary>The die that decides whether an effect is applied at all.</summary>
public sealed record EffectDieRolled(CardEffect effect, int die, bool success) : GameEvent;

/// <summary>The die that decides whether an effect lasts another turn.</summary>
public sealed record DurationDieRolled(CardEffect effect, int die, bool goesOn) : GameEvent;

/// <summary>One consequence of an effect, carried out already. The player
/// is whoever played the card: he draws, chooses and looks.</summary>
public sealed record EffectShown(CardEffectGUIFeedback feedback, QV_Player? player) : GameEvent;

/// <param name="wereChosen">The player has seen them already: he took them out of the deck himself.</param>
public sealed record CardsDrawn(QV_Player player, IReadOnlyList<QV_Card> cards, bool wereChosen = false) : GameEvent;

/// <summary>A card has looked for hidden enemies in a region; nobody may have hidden there.</summary>
public sealed record HiddenUnitsSought(QV_NationSide? by, QV_Region region, QV_UnitStack found) : GameEvent;

/// <summary>There was nothing left to draw.</summary>
public sealed record NoCardToDraw(QV_Player player) : GameEvent;

/// <param name="chooser">Who chose them: their owner, or an opponent by a card's effect.</param>
public sealed record CardsDiscarded(QV_Player owner, IReadOnlyList<QV_Card> cards, QV_Player chooser, DiscardReason reason) : GameEvent;

public enum DiscardReason
{
    HandLimit,
    CardEffect,
}

/// <summary>The top of the deck was looked at, the last card being on top.</summary>
public sealed record DeckExamined(QV_Player player, IReadOnlyList<QV_Card> cards) : GameEvent;

public sealed record CardsLeftPlay(IReadOnlyList<QV_Card> cards) : GameEvent;

/// <summary>The effects of these cards have just acted.</summary>
public sealed record CardsShaken(IReadOnlyList<QV_Card> cards) : GameEvent;

/// <summary>A request was answered by a computer side; a person may want to see what it chose.</summary>
public sealed record ChoiceMade(UserSelectionRequest request, QV_Player player) : GameEvent;
