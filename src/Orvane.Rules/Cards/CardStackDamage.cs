namespace Orvane.Rules;

/// <summary>Losses dealt to a whole stack list outside battle, and how they are spread.</summary>
public readonly record struct CardStackDamage(
    Guid cardId,
    QV_UnitStackList stack,
    int totalDamages,
    LossDistribution lossDistrib,
    bool withDiceRoll = false,
    int diceValue = -1
)
{
    /// <summary>Filled in when the losses are dealt.</summary>
    public CardTarget? target { get; init; }
}
