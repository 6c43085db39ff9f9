namespace Orvane.Rules;

/// <summary>A region passed to another side; <paramref name="gains"/> are what the change gave and took.</summary>
public sealed record RegionTaken(QV_Region region, QV_NationSide? from, QV_NationSide by, IReadOnlyList<SideResourcesTension> gains) : GameEvent;

/// <summary>A region shows another battle mark.</summary>
public sealed record RegionInBattleChanged(QV_Region region, bool inBattle) : GameEvent;

public sealed record RegionBombed(QV_Region region, int count) : GameEvent;

public sealed record StructureTaken(QV_Structure structure, QV_NationSide? from, QV_NationSide by, IReadOnlyList<SideResourcesTension> gains) : GameEvent;

/// <summary>A siege or a blockade began or ended.</summary>
public sealed record StructureSiegeChanged(QV_Structure structure) : GameEvent;

/// <summary>What stands in the region's slots changed otherwise than by a move: merged, placed, taken away.</summary>
public sealed record RegionSlotsChanged(QV_Region region) : GameEvent;
