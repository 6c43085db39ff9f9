namespace Orvane.App;

/// What stands in words beside a face: its whole name, and the states that its marks stand for.
static class UnitTips
{
    public static Node? of(QV_UnitStack units, string note = "")
    {
        if (units.unitInFront is not { } unit)
            return null;
        List<string> lines = note == "" ? [] : [note];
        if (units.count > 1)
            lines.Add(string.Join(", ", units.toUnit().Skip(1).Select(unit => L.str(unit.shortName))));
        else
            lines.AddRange(statesOf(unit));
        return new Column
        {
            gap = 3,
            children =
            {
                new Label(Icons.withStars(titleOf(unit))) { font = Cuts.row },
                lines.Select(line => new Label(line)
                {
                    font = Cuts.note,
                    wrap = true,
                    maxWidth = 300,
                }),
            },
        };
    }

    static string titleOf(QV_Unit unit) =>
        unit.isLeader ? $"{L.str(unit.name)} {LocalTypes.leaderRankToString(unit.leaderRank)}" : L.str(unit.name);

    public static IEnumerable<string> statesOf(QV_Unit unit)
    {
        if (unit.isDead)
            yield return L.str("Unit_State_Lost");
        if (unit.isInPanic)
            yield return L.str("Unit_State_Panic");
        if (!unit.isSupplied() && GM.sc?.current is { } scenario)
            yield return L.str(
                "InfoWindow_UnsuppliedSurvival",
                unit.lifeExpectancy(scenario.currentTurn, scenario.turnsSurvivedWithoutSupply)
            );
        if (unit.isBombing)
            yield return L.str("Unit_State_Bombing");
        if (unit.hidden)
            yield return L.str("Unit_State_Hidden");
        if (!unit.canBeHit)
            yield return L.str("Unit_State_OutOfReach");
        if (unit.isEntrenched())
            yield return L.str("Unit_State_Entrenched");
        if (unit.isInProduction)
            yield return L.str("Unit_State_InProduction");
        if (unit.transportedUnits is { isEmpty: false } load)
            yield return L.str("Stack_OnBoard", string.Join(", ", load.toUnit().Select(one => L.str(one.shortName))));
    }
}
