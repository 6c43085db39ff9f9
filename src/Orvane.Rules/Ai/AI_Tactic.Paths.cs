using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

public partial class AI_Tactic
{
    static readonly List<RegionState> closed = SharedData.regionSelectionStateCannotPass();
    static readonly List<RegionState> closedAndGuns = [MoveSelectedAntiAircraft, .. closed];

    static QV_Region? regionOf(QV_UnitStack stack) => GM.regions.regionWith(stack.unitInFront, true, true);

    /// <summary>The path to the objective, whatever stands on it. Where the stack is already, a path of that region alone.</summary>
    static QV_StackPath? computePath(QV_UnitStack stack, QV_Region? regionObjective, IReadOnlyCollection<RegionState>? avoidStates)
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
            stack.mainMoveDomain == DomainType.Sea ? [.. states, MoveSelectedInvalidDomain] : states
        );
    }

    static QV_StackPath? pathOf(QV_UnitStack stack, QV_Region objective, bool avoidsGuns) =>
        computePath(stack, objective, avoidsGuns ? closedAndGuns : closed);
}
