namespace Orvane.Rules;

/// <summary>Why a card cannot be played now.</summary>
public enum CardObstacle
{
    None,

    /// <summary>The card can only be played in other phases.</summary>
    Phase,

    /// <summary>The condition of the card is not met, and it has no alternative effects.</summary>
    Condition,

    /// <summary>There is nothing that the card could affect.</summary>
    NothingToActOn,

    /// <summary>The card can only be played when its side is about to pursue a routed enemy.</summary>
    NoPursuit,

    /// <summary>The card can only be played when its side was routed and is about to be pursued.</summary>
    NotPursued,

    /// <summary>Another card in the hand must be played first.</summary>
    AnotherFirst,

    /// <summary>An effect forbids the side to play cards.</summary>
    NoCardsAllowed,

    /// <summary>The card has been cancelled, or is not in the hand.</summary>
    Cancelled,
}
