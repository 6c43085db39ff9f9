namespace Orvane.Rules;

/// <summary>A region has a new owner. `gains` is what the sides won and lost by that.</summary>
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

/// <summary>Several slots of one side in a region were merged.</summary>
public sealed record StacksMerged(QV_Region region, RegionAnchorUnit into) : GameEvent;

/// <summary>A garrison has come out of its structure to fight. For the rules it is still inside.</summary>
public sealed record GarrisonCameOut(QV_Region region, RegionAnchorUnit slot) : GameEvent;

public sealed record GarrisonWentIn(QV_Region region) : GameEvent;

static class MapEvents
{
    // Regions also change while a war is being loaded, and in tools. At such times there is no `Table` that could receive the event.
    public static void tell(GameEvent happened)
    {
        if (GM.isSeated)
            GM.scenarioController.table.tell(happened);
    }
}
