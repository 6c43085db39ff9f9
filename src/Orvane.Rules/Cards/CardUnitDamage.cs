namespace Orvane.Rules;

/// Losses dealt to a unit outside battle; the die is -1 when none was thrown.
public readonly record struct CardUnitDamage(Guid cardId, QV_Unit unit, int damages, bool withDiceRoll = false, int diceValue = -1);
