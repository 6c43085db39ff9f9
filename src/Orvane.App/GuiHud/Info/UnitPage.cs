namespace Orvane.App;

static class UnitPage
{
    public static InfoPage of(QV_Unit unit, ScenarioController sc)
    {
        var side = sc.nationSides.sideFor(unit.nation);
        string owner = L.str((side?.name ?? unit.nation?.name) ?? "");
        var region = sc.regions.regionWith(unit, true, true);
        return new(unit, L.str(unit.name))
        {
            side = side,
            place = region == null ? owner : L.str("Info_SideInPlace", owner, L.str(region.name)),
            marks = [.. marks(unit, sc)],
            picture = sc.current?.pathToUnitsGraphx(unit.stamp),
            pictureTip = L.told(unit.description),
            rows = [.. rows(unit, sc)],
            worth = Worth.of(unit, sc),
        };
    }

    static IEnumerable<InfoBadge> marks(QV_Unit unit, ScenarioController sc)
    {
        if (unit.isLeader)
            yield return new("leader", $"{LocalTypes.leaderRankToString(unit.leaderRank)} {unit.leaderHierarchy}", tip: L.str("Info_Rank"));
        if (unit.isHeavy)
            yield return new(Icons.ofUnit(unit.unitHeavyIcon, "production")!, L.str("Info_Heavy"));
        if (Icons.ofUnit(unit.unitInfoIcon) is { } mark)
            yield return new(mark);
        if (unit.getModificators().sumAsInt(ModificatorEffectType.GradePenalty) is < 0 and var penalty)
            yield return new("leader", L.str("Info_LeadsTooMany"), true, L.str("Info_LeadsTooMany_Tip", -penalty));
        if (unit.isBunker)
            yield return new("fortress", L.str("Info_Bunker"), tip: L.str("Battle_FortressGuns"));
        if (unit.isElite)
            yield return new("victory-points", L.str("Info_Elite"));
        if (unit.isAltered)
            yield return new(
                "damaged",
                L.str(unit.isLeader ? "Info_Wounded" : "Info_Weakened"),
                tip: L.str(unit.isLeader ? "Unit_State_Wounded" : "Unit_State_Weakened")
            );
        if (unit.destroyAfterAttack)
            yield return new(Icons.ofUnit(unit.unitSuicideIcon, "hit")!, L.str("Info_Suicide"), tip: L.str("Unit_State_Suicide"));
        if (unit.isDead)
            yield return new("dead", L.str("Unit_Mark_Lost"), true);
        if (unit.isInPanic)
            yield return new("panic", L.str("Unit_Mark_Panic"), true);
        if (!unit.isSupplied() && sc.current is { } scenario)
        {
            int left = unit.lifeExpectancy(scenario.currentTurn, scenario.turnsSurvivedWithoutSupply);
            yield return new("no-supply", left.ToString(), true, L.str("InfoWindow_UnsuppliedSurvival", left));
        }
    }

    static IEnumerable<InfoRow> rows(QV_Unit unit, ScenarioController sc)
    {
        if (unit.nation is { } nation)
            yield return new("capital", L.str("Unit_Prop_Nation"), InfoPage.nation(nation, sc));
        if (unit.isCombat)
            yield return new(
                Icons.ofUnit(unit.unitRoleIcon, "battle")!,
                L.str("Unit_Prop_Combat"),
                unit.role == UnitRoleType.None ? InfoPage.yesOrNo(true) : L.str($"UnitRole_{unit.role}")
            );
        else
            yield return new(
                unit.isLeader ? "leader" : "transport",
                L.str(unit.isLeader ? "Unit_Prop_Leader" : "Unit_Prop_Support"),
                InfoPage.yesOrNo(true)
            );
        if (unit is { isLeader: true, isSupplyDependant: false })
            yield return new("supply", L.str("Info_NeedsNoSupply"), InfoPage.yesOrNo(true));
        if (UnitNumbers.morale(unit) is { } morale)
            yield return new("morale", L.str("Unit_Prop_Morale_Lvl"), shown(morale));
        if (unit.isCombat)
            yield return new("steps", L.str("Unit_Prop_Steps"), steps(unit));
        if (unit.mainMoveDomain != DomainType.None)
            yield return new("land", L.str("Unit_Prop_Move_Domains"), domains(unit));
        foreach (
            var domain in (
                unit.isLeader ? unit.leadingDomains()
                : unit.isCombat ? unit.combatDomains(true)
                : null
            ) ?? []
        )
            yield return new("attack", L.str("Unit_Prop_Combat_Factor"), strengths(unit, domain));
        yield return new("move", L.str("Unit_Prop_Remaining_Moves"), LocalTypes.moveRangeToString(unit.moveRange(true)));
        // The properties for breakthroughs are shown only if the unit's side is allowed to break through at all.
        bool isAllowed = sc.nationSides.sideFor(unit.nation)?.canBreakthrough == true;
        if (isAllowed && unit.canBreakthrough)
            yield return new("next-phase", L.str("Unit_Prop_Can_Breakthrough"), InfoPage.yesOrNo(true));
        if (isAllowed && unit.canAccompanyBreakthrough)
            yield return new("next-phase", L.str("Unit_Prop_Can_Follow_Breakthrough"), InfoPage.yesOrNo(true));
        yield return new("transport", L.str("Unit_Prop_Transport_Cost"), unit.transportCost.ToString());
        if (unit.isTransport)
            yield return new(
                unit.transportedCost < unit.transportCapacity ? "transport-half" : "transport-full",
                L.str("Unit_Prop_Transport_Capacity"),
                $"{unit.transportedCost}/{unit.transportCapacity}"
            );
    }

    static Label shown(UnitNumber number) => InfoRow.written(number.text, number.color);

    static Row steps(QV_Unit unit)
    {
        var pips = new StepPips();
        pips.show(unit);
        return new() { gap = 8, children = { pips, InfoRow.written(L.str("Info_StepsOf", unit.stepsCurrent, unit.stepsMax)) } };
    }

    /// <summary>Returns where the unit can move: on land, at sea or in the air. If there are several possibilities, the main one comes
    /// first and is marked with an asterisk.</summary>
    static string domains(QV_Unit unit)
    {
        var all = unit.moveDomains() ?? [];
        string main = L.str(LocalTypes.domainTypeLocaString(unit.mainMoveDomain));
        return all.Count < 2
            ? main
            : string.Join(
                ", ",
                all.Where(domain => domain != unit.mainMoveDomain)
                    .Select(domain => L.str(LocalTypes.domainTypeLocaString(domain)))
                    .Prepend(main + SharedData.unitSeveralCombatDomainsSymbol)
            );
    }

    static Row strengths(QV_Unit unit, DomainType domain) =>
        new()
        {
            gap = 7,
            children =
            {
                Icons.image(domain.ToString().ToLowerInvariant(), 15, Palette.secondary),
                shown(UnitNumbers.strength(unit, domain, BattleRole.Attacker) ?? UnitNumber.none),
                InfoRow.written("/", Palette.secondary),
                shown(UnitNumbers.strength(unit, domain, BattleRole.Defender) ?? UnitNumber.none),
            },
        };
}
