namespace Orvane.Rules;

/// <summary>Why a card cannot be played now.</summary>
public enum CardObstacle
{
    None,

    /// <summary>It belongs to other phases.</summary>
    Phase,

    /// <summary>Its condition does not hold, and it has no other effect that would work.</summary>
    Condition,

    /// <summary>Nobody and nothing that it could act on.</summary>
    NothingToActOn,

    /// <summary>A card in hand has to be played before all others.</summary>
    AnotherFirst,

    /// <summary>An effect forbids its side all cards.</summary>
    NoCardsAllowed,

    /// <summary>It was cancelled, or does not lie in the hand.</summary>
    Cancelled,
}
