namespace Orvane.Rules;

/// <summary>The damage dealt to one unit.</summary>
public record struct CardUnitDamage(Guid cardId, QV_Unit unit, int damages, bool withDiceRoll = false, int diceValue = -1);
