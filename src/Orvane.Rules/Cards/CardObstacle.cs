namespace Orvane.Rules;

/// Why a card cannot be played now.
public enum CardObstacle
{
    None,

    /// It belongs to other phases.
    Phase,

    /// Its condition does not hold, and it has no other effect that would work.
    Condition,

    /// Nobody and nothing that it could act on.
    NothingToActOn,

    /// A card in hand has to be played before all others.
    AnotherFirst,

    /// An effect forbids its side all cards.
    NoCardsAllowed,

    /// It was cancelled, or does not lie in the hand.
    Cancelled,
}
