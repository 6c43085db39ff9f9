namespace Orvane.Rules;

/// <summary>Losses dealt to a unit outside battle; the die is -1 when none was thrown.</summary>
public readonly record struct CardUnitDamage(Guid cardId, QV_Unit unit, int damages, bool withDiceRoll = false, int diceValue = -1)
{
    /// <summary>Filled in when the losses are dealt.</summary>
    public CardTarget? target { get; init; }
}

/// <summary>A target as it was before its loss: afterwards the dead have left the map and are as good as new.</summary>
public sealed record CardTarget(IReadOnlyList<CardTarget.Member> units, QV_Region? region)
{
    public sealed record Member(QV_Unit unit, int stepsBefore, int stepsAfter);

    public int losses => units.Sum(one => one.stepsBefore - one.stepsAfter);
}
