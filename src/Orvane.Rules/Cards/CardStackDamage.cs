namespace Orvane.Rules;

/// Losses dealt to a whole stack list outside battle, and how they are spread.
public readonly record struct CardStackDamage(
    Guid cardId,
    QV_UnitStackList stack,
    int totalDamages,
    LossDistribution lossDistrib,
    bool withDiceRoll = false,
    int diceValue = -1
)
{
    /// Filled in when the losses are dealt.
    public CardTarget? target { get; init; }
}
