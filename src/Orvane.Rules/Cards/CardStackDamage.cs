namespace Orvane.Rules;

/// <summary>Losses dealt to a whole stack list outside battle, and how they are spread.</summary>
public readonly record struct CardStackDamage(
    Guid cardId, QV_UnitStackList stack, int totalDamages, LossDistribution lossDistrib, bool withDiceRoll, int diceValue)
{
    public CardStackDamage(Guid cardId, QV_UnitStackList stack, int totalDamages, LossDistribution lossDistrib)
        : this(cardId, stack, totalDamages, lossDistrib, false, -1) { }
    public CardStackDamage(Guid cardId, QV_UnitStackList stack, int totalDamages, LossDistribution lossDistrib, int diceValue)
        : this(cardId, stack, totalDamages, lossDistrib, true, diceValue) { }
}
