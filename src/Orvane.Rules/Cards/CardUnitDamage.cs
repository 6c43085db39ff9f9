namespace Orvane.Rules;

/// <summary>The losses that a card deals to a unit outside battles. `diceValue` is -1 when no die was rolled.</summary>
public readonly record struct CardUnitDamage(Guid cardId, QV_Unit unit, int damages, bool withDiceRoll = false, int diceValue = -1)
{
    /// <summary>The unit that was hit, with its strength points before and after. Null until the losses have been dealt.</summary>
    public CardTarget? target { get; init; }
}

/// <summary>The units that were hit, with their strength points before and after. These numbers are stored here because dead units leave
/// the map and get all their strength points back.</summary>
public sealed record CardTarget(IReadOnlyList<CardTarget.Member> units, QV_Region? region)
{
    public sealed record Member(QV_Unit unit, int stepsBefore, int stepsAfter);

    public int losses => units.Sum(one => one.stepsBefore - one.stepsAfter);
}
