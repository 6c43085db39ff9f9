namespace Orvane.Rules;

public partial class MovementUnitView
{
    readonly QV_NationSide? side = stack == null ? null : GM.nationSides.sideFor(stack.nation);

    /// <summary>The cost of the step into this region of the path.</summary>
    public double regionMoveCost(int index) => stepCost(pMovement[index], states[index], lastValidBefore(index));

    /// <summary>The cost of another step, into a region that is not on the path yet.</summary>
    public double regionMoveCost(QV_Region? toRegion, RegionState state = RegionState.None) =>
        stepCost(toRegion, state, lastValidBefore(count));

    float stepCost(QV_Region? to, RegionState state, int origin)
    {
        if (moveDomain == DomainType.Air || to == null)
            return 1;
        if (count == 0)
            return terrainCost(to);
        if (state is RegionState.MoveSelectedPassToPort or RegionState.MoveSelectedPassFromPort || origin < 0)
            return 0;

        float cost = 0;
        bool onTerrain = true;
        if (stack is { isEmpty: false } && pMovement[origin].connectionWith(to) is { } crossing)
        {
            bool byRail = side?.canTakeRailroad ?? false;
            cost = crossing.crossCost(stack, byRail, updateStrings: false);
            onTerrain = !crossing.cancelTerrainCost(stack, byRail);
        }
        if (moveDomain == DomainType.Land)
        {
            if (MovementManager.selectionStateFail(state) || MovementManager.selectionStateCannotPass(state))
                return cost;
            if (state == RegionState.MoveSelectedCrush)
                cost += SharedData.unitBreakthroughMoveCost;
        }
        return onTerrain ? cost + terrainCost(to) : cost;
    }

    static float terrainCost(QV_Region region) => region.terrain?.moveCost ?? 1;

    internal static bool overruns(QV_UnitStack stack, QV_Region region, QV_NationSide? side) =>
        region.hasEnemyUnit(side, false) && stack.superiorityCrush(region.countEnemy(side, UnitCategoryType.Combat));

    internal static float stepCost(
        RegionConnection? crossing,
        QV_Region to,
        QV_UnitStack stack,
        DomainType domain,
        bool byRail,
        bool overruns
    )
    {
        if (domain == DomainType.Air)
            return 1;
        float cost = crossing?.crossCost(stack, byRail, updateStrings: false) ?? 0;
        if (overruns)
            cost += SharedData.unitBreakthroughMoveCost;
        return crossing?.cancelTerrainCost(stack, byRail) == true ? cost : cost + terrainCost(to);
    }

    /// <summary>The cost of all steps. The region where the path starts costs nothing.</summary>
    public double computeMoveCost()
    {
        double cost = 0;
        for (int i = 1; i < count; i++)
            cost += regionMoveCost(i);
        return cost;
    }

    public double computeMoveCost(QV_Region? withRegion, RegionState state = RegionState.None) =>
        computeMoveCost() + regionMoveCost(withRegion, state);

    public double updateMoveCost() => moveCount = isMinimumStackMovement(out double cost) ? maxMove : Math.Max(cost, 0);

    bool isMinimumStackMovement(out double cost)
    {
        cost = computeMoveCost();
        return count == 2 && stack is { isEmpty: false } && !stack.hasMoved() && stack.moveRange(true) is > 0 and var range && range < cost;
    }

    public bool enoughMovePoint(QV_Region? region, RegionState state = RegionState.None) =>
        noMoveCost || maxMove >= computeMoveCost(region, state);

    public double remainingMove(bool negativeValueOk) => negativeValueOk ? maxMove - moveCount : Math.Max(maxMove - moveCount, 0);
}
