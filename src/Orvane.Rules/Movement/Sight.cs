namespace Orvane.Rules;

/// <summary>What a side knows about the other sides while it plans a move. A plan ignores enemies that are hidden or in the fog, so the
/// stack may meet them on the way.</summary>
/// <param name="regions">The regions outside the fog. Null when there is no fog.</param>
public sealed class Sight(IReadOnlySet<QV_Region>? regions)
{
    public bool covers(QV_Region region) => regions?.Contains(region) != false;
}

// Which enemies a plan takes into account.
public partial class MovementUnitView
{
    /// <summary>What the planning side can see. Null when the plan knows everything, as the rules do when they carry out the
    /// move.</summary>
    public Sight? sight { get; init; }

    public bool knows(QV_Region region) => sight?.covers(region) != false;

    public QV_UnitStack enemiesIn(QV_Region region, QV_NationSide? side, bool inStructures) =>
        !knows(region) ? new()
        : region.unitsEnemy(side, inStructures) is var enemies && sight != null ? enemies.withoutHidden()
        : enemies;

    public bool isBattleIn(QV_Region region) => region.isInBattle && knows(region);

    public bool containsBattle => pMovement.Exists(isBattleIn);
}
