namespace Orvane.App;

/// <summary>The text that appears when the pointer rests on a unit. It contains the full name of the unit, and explains the icons on
/// it.</summary>
static class UnitTips
{
    /// <param name="showsLoad">Whether to name the units aboard a ship. False for enemy ships before a battle, because their load is
    /// secret.</param>
    public static Node? of(QV_UnitStack units, string note = "", bool showsLoad = true)
    {
        if (units.unitInFront is not { } unit)
            return null;
        List<string> lines = note == "" ? [] : [note];
        if (units.count > 1)
            lines.Add(string.Join(", ", units.toUnit().Skip(1).Select(unit => L.str(unit.shortName))));
        else
            lines.AddRange([.. otherStrengthsOf(unit), .. statesOf(unit), .. showsLoad ? loadOf(unit) : [], .. worthOf(unit)]);
        return new Column
        {
            gap = 3,
            children =
            {
                new Label(Icons.withStars(titleOf(unit))) { font = Cuts.row },
                lines.Select(line => new Label(Icons.withStars(line))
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

    /// <summary>Returns lines about the victory points that the sides win or lose if the unit is destroyed, or if it survives until the end
    /// of the war.</summary>
    static IEnumerable<string> worthOf(QV_Unit unit)
    {
        if (GM.sc is not { } sc || Worth.of(unit, sc) is not { } worth)
            yield break;
        foreach (var side in worth.sides)
        {
            var stake = worth.stake(side);
            if (stake.points != 0)
                yield return points(L.str(stake.occasion, L.str(side.name)), stake.points);
            if (stake.pointsAtEnd != 0)
                yield return points(L.str(stake.lastly), stake.pointsAtEnd);
        }
        static string points(string when, int change) => Sums.pair(when, $"★ {Sums.change(change)}");
    }

    // The name of the card is translated here, because it may have been played by somebody with another language.
    static string stateOfKeptOut(Modificator mark)
    {
        string state = L.str("Card_Modificator_UnitIgnoredForBattle");
        return GM.sc?.cards.cardWithEffectId(mark.originObjectId) is { } card ? Sums.pair(L.str(card.name), state) : state;
    }

    /// <summary>Returns a line for each further strength of the unit, for example against aircraft. Lists show only the main one.</summary>
    static IEnumerable<string> otherStrengthsOf(QV_Unit unit) =>
        from domain in unit.hasSeveralCombatDomains ? unit.combatDomains(true)! : []
        where domain != UnitNumbers.domainOf(unit)
        select L.str(
            "Unit_AlsoFights",
            SharedData.unitSeveralCombatDomainsSymbol,
            L.str($"Unit_AlsoFights_{domain}"),
            UnitNumbers.strength(unit, domain, BattleRole.Attacker)?.text,
            UnitNumbers.strength(unit, domain, BattleRole.Defender)?.text
        );

    public static IEnumerable<string> statesOf(QV_Unit unit)
    {
        if (unit.isDead)
            yield return L.str("Unit_State_Lost");
        if (unit.isInPanic)
            yield return L.str("Unit_State_Panic");
        if (unit.isLeader && unit.isWeakened)
            yield return L.str("Unit_State_Wounded");
        else if (unit.isAltered)
            yield return L.str("Unit_State_Weakened");
        if (unit.withModificatorEffect(ModificatorEffectType.UnitIgnoredForBattle).list is [var keptOut, ..])
            yield return stateOfKeptOut(keptOut);
        if (unit.destroyAfterAttack)
            yield return L.str("Unit_State_Suicide");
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
    }

    static IEnumerable<string> loadOf(QV_Unit unit)
    {
        if (!unit.isTransport)
            yield break;
        yield return L.str("Stack_Aboard", unit.transportedCost, unit.transportCapacity);
        if (unit.transportedUnits is { isEmpty: false } load)
            yield return string.Join(", ", load.toUnit().Select(one => L.str(one.shortName)));
    }
}
