namespace Orvane.Rules;

/// <summary>The losses that a card deals to a stack list outside battles, and how they are distributed. `diceValue` is -1 when no die was
/// rolled.</summary>
public readonly record struct CardStackDamage(
    Guid cardId,
    QV_UnitStackList stack,
    int totalDamages,
    LossDistribution lossDistrib,
    bool withDiceRoll = false,
    int diceValue = -1
)
{
    /// <summary>The units that were hit. Null until the losses have been dealt.</summary>
    public CardTarget? target { get; init; }
}
