namespace Orvane.Rules;

/// <summary>What a side knows of the others while it plans a move. Nobody stands where it sees nothing, and nobody hides: who does is met
/// on the way.</summary>
/// <param name="regions">Those out of the fog; null where none lies.</param>
public sealed class Sight(IReadOnlySet<QV_Region>? regions)
{
    public bool covers(QV_Region region) => regions?.Contains(region) != false;
}

// Whom a plan reckons with.
public partial class MovementUnitView
{
    /// <summary>Null: whoever plans knows everything, and so do the rules when the move is carried out.</summary>
    public Sight? sight { get; init; }

    public bool knows(QV_Region region) => sight?.covers(region) != false;

    public QV_UnitStack enemiesIn(QV_Region region, QV_NationSide? side, bool inStructures) =>
        !knows(region) ? new()
        : region.unitsEnemy(side, inStructures) is var enemies && sight != null ? enemies.withoutHidden()
        : enemies;

    public bool isBattleIn(QV_Region region) => region.isInBattle && knows(region);

    public bool containsBattle => pMovement.Exists(isBattleIn);
}
