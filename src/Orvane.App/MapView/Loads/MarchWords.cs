namespace Orvane.App;

/// What a player should know of the region under a march that he draws: its ground, its owner, the price, what helps the defender.
static class MarchWords
{
    public static string of(MovementManager plan, RegionView under)
    {
        List<string> lines = [];
        bool refused = StateIcons.isRefusal(plan.state);
        if (!refused)
        {
            lines.Add($"{groundOf(under)} {priceOf(plan)}".TrimEnd());
            if (plan.state == RegionState.MoveSelectedBattle && defenceOf(plan, under.region) is { } defence)
                lines.Add(defence);
        }
        lines.Add(plan.stateMessage(under.region));
        if (plan.state == RegionState.MoveSelectedInvalidConnection)
            lines.Add(landingsOn(under.region, plan.movingStack));
        if (plan.unitsWillBeLeftBehind)
            lines.Add(L.str("Movement_Stack_SomeUnitsImmobile"));
        return string.Join('\n', lines.Where(line => line != ""));
    }

    /// Not every coast can be landed on: whoever is aboard reads which seas lead there.
    static string landingsOn(QV_Region goal, QV_UnitStack units)
    {
        if (goal.domain != DomainType.Land || units[0] is not { insideTransport: true })
            return "";
        var seas = goal
            .neighbours.Where(sea => sea.domain == DomainType.Sea)
            .Where(sea => goal.connectionWith(sea) is { } crossing && (crossing.hasPort() || crossing.naturalType == NaturalType.Beach))
            .Select(sea => L.str(sea.name))
            .ToList();
        return seas.Count == 0 ? "" : L.str("March_Landings", string.Join(", ", seas));
    }

    static string groundOf(RegionView view)
    {
        string ground = L.str(view.region.terrain?.name);
        return view.owner == null ? $"{ground}." : L.str("March_Ground", ground, L.str(view.owner.name));
    }

    static string priceOf(MovementManager plan) =>
        plan.path is not { } path || plan.movingStack.infiniteMovement()
            ? ""
            : L.str("March_Price", L.number(path.moveCount), L.number(path.maxMove));

    static string? defenceOf(MovementManager plan, QV_Region goal)
    {
        // Rivers and beaches hinder neither ships nor aircraft.
        if (
            !plan.movingStack.hasMoveDomain(DomainType.Land)
            || plan.path is not { count: > 1 } path
            || path[path.count - 2]?.connectionWith(goal) is not { } crossing
            || SharedData.connectionNaturalCombatDefFactor(crossing.naturalType) is not (> 0 and var help)
        )
            return null;
        return L.str("March_Defence", L.str(LocalTypes.naturalTypeLocaString(crossing.naturalType)), help);
    }
}
