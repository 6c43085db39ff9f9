namespace Orvane.App;

static class RegionPage
{
    public static InfoPage of(QV_Region region, ScenarioController sc, QV_NationSide? reader)
    {
        var side = region.nationSide ?? sc.nationSides.sideFor(region.nation);
        var ground = region.terrain;
        return new(region, L.str(region.name))
        {
            side = side,
            place = string.Join(", ", areas(region).Prepend(L.nameOf(side)).Where(words => words != "")),
            picture = ground == null ? null : sc.current?.pathToTerrainsGraphx(ground.stamp),
            pictureTip = ground == null ? "" : $"{Sums.pair(L.str("General_Terrain"), L.str(ground.name))}\n{L.told(ground.description)}",
            badges = [.. badges(region, side, sc, reader)],
            rows = [.. InfoPage.nationWithin(side, region.nation, sc), .. rows(region, sc)],
            worth = region.isStrategic ? Worth.of(region) : null,
        };
    }

    /// <summary>Returns the names of the areas to which the region belongs. Only areas that the scenario's cards mention have a name, and
    /// the player need not know about any others.</summary>
    static IEnumerable<string> areas(QV_Region region) =>
        (region.areas ?? []).Select(area => "Area_" + area).Where(key => L.str(key) != key).Select(L.str);

    static IEnumerable<InfoBadge> badges(QV_Region region, QV_NationSide? side, ScenarioController sc, QV_NationSide? reader)
    {
        if (region.victoryPoints != 0)
            yield return new("victory-points", region.victoryPoints.ToString());
        if (region.income != 0)
            yield return new("gold", region.income.ToString());
        yield return new("move", L.number(region.moveCost), tip: L.str("Region_Prop_Move_Cost"));
        if (region.isDifficult)
            yield return new("steps", region.maxCU.ToString(), tip: L.str("Movement_Region_Is_Difficult", region.maxCU));
        // Whether a region is supplied is known only for the side whose turn it is, so it is shown only to that side.
        if (side != null && side == sc.players.current?.nationSide && side == reader && !region.isSupplied())
            yield return new("no-supply", L.str("Info_CutOff"), true);
    }

    static IEnumerable<InfoRow> rows(QV_Region region, ScenarioController sc)
    {
        if (sc.nationSides.SelectMany(side => side.nations).FirstOrDefault(nation => nation.capital == region) is { } nation)
            yield return new("capital", L.str("Region_Prop_Capital"), InfoPage.nation(nation, sc));
        if (region.terrain is { } ground)
        {
            yield return new("attack", L.str("Region_Prop_Atk_Mod"), ground.attackModifier.ToString());
            yield return new("defence", L.str("Region_Prop_Def_Mod"), ground.defenseModifier.ToString());
            yield return new("morale", L.str("Region_Prop_Allow_Pursuit"), InfoPage.yesOrNo(!ground.forbidPursuit));
            yield return new("next-phase", L.str("Region_Prop_Allow_Breakthrough"), InfoPage.yesOrNo(!ground.forbidBreakthrough));
        }
        yield return new("move", L.str("Region_Prop_Move_Cost"), L.number(region.moveCost));
        if (region.domain == DomainType.Land && CoastWords.seasOf(region, alsoBeaches: true) is { Length: > 0 } seas)
            yield return new(
                "port",
                L.str("Region_Prop_Landings"),
                new Label(seas)
                {
                    font = Cuts.row,
                    maxWidth = 168,
                    overflow = Overflow.Shrink,
                }
            );
        yield return new("supply", L.str("Region_Prop_Allow_Supply"), InfoPage.yesOrNo(region.allowSupply));
        if (suppliedSides(region) is { } row)
            yield return row;
    }

    /// <summary>Returns a row with the flags of the sides that get their supply from the region. Null if the region is no source of
    /// supply.</summary>
    public static InfoRow? suppliedSides(QV_Region? region) =>
        region is { isSupplySource: true }
            ? new(
                "supply",
                L.str("Region_Prop_Is_Supply_Source"),
                new Row { gap = 5, children = { (region.supplySource?.allowedSides ?? []).Select(InfoPage.flag) } }
            )
            : null;
}
