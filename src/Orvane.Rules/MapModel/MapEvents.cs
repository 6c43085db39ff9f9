namespace Orvane.Rules;

/// <summary>A region passed to another side; gains are what the change gave and took.</summary>
public sealed record RegionTaken(QV_Region region, QV_NationSide? from, QV_NationSide by, IReadOnlyList<SideResourcesTension> gains)
    : GameEvent;

public sealed record RegionInBattleChanged(QV_Region region, bool inBattle) : GameEvent;

public sealed record RegionBombed(QV_Region region, int count) : GameEvent;

public sealed record StructureTaken(
    QV_Structure structure,
    QV_NationSide? from,
    QV_NationSide by,
    IReadOnlyList<SideResourcesTension> gains
) : GameEvent;

/// <summary>A siege or a blockade began or ended.</summary>
public sealed record StructureSiegeChanged(QV_Structure structure) : GameEvent;

/// <summary>Slots of one side in a region became one.</summary>
public sealed record StacksMerged(QV_Region region, RegionAnchorUnit into) : GameEvent;

/// <summary>A garrison stands before its structure to fight; in the rules it still is inside.</summary>
public sealed record GarrisonCameOut(QV_Region region, RegionAnchorUnit slot) : GameEvent;

public sealed record GarrisonWentIn(QV_Region region) : GameEvent;

static class MapEvents
{
    // Regions are also changed by tools and while a game is being read, with nobody at a table.
    public static void tell(GameEvent happened)
    {
        if (GM.isSeated)
            GM.scenarioController.table.tell(happened);
    }
}
