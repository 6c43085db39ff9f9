using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

public partial class AI_Tactic
{
    const int mostDetours = 3;

    static readonly List<RegionState> closed = SharedData.regionSelectionStateCannotPass();
    static readonly List<RegionState> closedAndGuns = [MoveSelectedAntiAircraft, .. closed];

    static QV_Region? regionOf(QV_UnitStack stack) => GM.regions.regionWith(stack.unitInFront, true, true);

    /// <summary>The path to the objective, even if an enemy is there. If the stack is already at the objective, the path has only this
    /// region.</summary>
    static QV_StackPath? computePath(
        QV_UnitStack stack,
        QV_Region? regionObjective,
        IReadOnlyCollection<RegionState>? avoidStates,
        IEnumerable<QV_Region>? avoidRegions = null
    )
    {
        if (regionOf(stack) is not { } start || regionObjective == null)
            return null;
        if (start == regionObjective)
            return new QV_StackPath(start, regionObjective, stack);
        IReadOnlyCollection<RegionState> states = avoidStates == null ? closed : [.. avoidStates, .. closed];
        return ZUN_PathFinding.getOneValidPath(
            start,
            regionObjective,
            stack,
            stack.mainMoveDomain == DomainType.Sea ? [.. states, MoveSelectedInvalidDomain] : states,
            avoidRegions
        );
    }

    /// <summary>Finds a path to the objective. Troops avoid enemy ships on their way over the sea, if that is possible.</summary>
    QV_StackPath? pathOf(QV_UnitStack stack, QV_Region objective, bool avoidsGuns)
    {
        List<QV_Region> barred = [];
        while (computePath(stack, objective, avoidsGuns ? closedAndGuns : closed, barred) is { } path)
        {
            if (barOn(path) is not { } water || barred.Count == mostDetours)
                return path;
            barred.Add(water);
        }
        return null;
    }

    static bool isSea(QV_Region region) => region.domain == DomainType.Sea;

    bool isOwnLand(QV_Region region) => region is { domain: DomainType.Land, isInBattle: false } && region.isAllied(side);

    bool isFront(QV_Region region) => mind.strategy.strongestNextTo(region) > 0;
}
