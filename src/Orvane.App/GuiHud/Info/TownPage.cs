namespace Orvane.App;

static class TownPage
{
    public static InfoPage of(QV_Structure town, ScenarioController sc, QV_NationSide? reader)
    {
        var side = sc.nationSides.sideFor(town.nation);
        var region = sc.regions.withStructure(town);
        return new(town, L.str(town.name))
        {
            side = side,
            place = L.nameOf(side),
            picture = sc.current?.pathToStructuresGraphx(town.stamp),
            badges = [.. badges(town, region)],
            rows = [.. InfoPage.nationWithin(side, town.nation, sc), .. rows(town, region, sc, isOwn: side != null && side == reader)],
            worth = town.isStrategic ? Worth.of(town, side) : null,
        };
    }

    static IEnumerable<InfoBadge> badges(QV_Structure town, QV_Region? region)
    {
        if (town.productionVictoryPoints != 0)
            yield return new("victory-points", town.productionVictoryPoints.ToString());
        if (town.productionIncome != 0)
            yield return new("gold", town.productionIncome.ToString());
        if (town.isAirport)
            yield return new("airport", L.str("Info_Airfield"));
        if (town.isPort)
            yield return new("port", L.str("Info_Port"));
        if (town.isFortification && defence(town, region) is >= 0 and var defended)
            yield return new("fortress", defended.ToString(), tip: L.str("Structure_Fortification_Desc"));
        // A siege is not shown if the fog of war hides the region from the player.
        if (region is not { isUnderFow: true } && town.hasSiege(false))
            yield return new("siege", L.str("Info_Siege"), true);
    }

    /// <summary>Returns how strongly the town is defended against a siege: by its walls and by the terrain.</summary>
    public static int defence(QV_Structure town, QV_Region? region) => town.baseSurrenderValue + (region?.terrain?.siegeModifier ?? 0);

    /// <summary>Returns a sentence about the strength of the fortress. The number alone would mislead players, who think that a fortress of
    /// 0 has no walls.</summary>
    public static string strengthOf(QV_Structure town, QV_Region? region) => L.str("Town_Fortress", defence(town, region));

    /// <summary>Returns a sentence that says how much easier a siege becomes because too many units are in the town. The units in
    /// `entering` are counted too. Empty if their number makes no difference.</summary>
    public static string crowding(QV_Structure town, QV_UnitStack? entering = null) =>
        town.isFortification && ZUN_PhaseSiege.crowding(new QV_UnitStack(town.toStack).addUnit(entering)) is (var steps, > 0 and var bonus)
            ? L.str("Town_Crowding", steps, bonus)
            : "";

    /// <summary>Returns the cards that have an effect on the town, for example protect it or close it.</summary>
    public static IEnumerable<QV_Card> cardsOver(QV_Structure town, ScenarioController sc) =>
        town.getModificators().Select(mod => sc.cards.cardWithEffectId(mod.originObjectId)).OfType<QV_Card>().Distinct();

    static IEnumerable<InfoRow> rows(QV_Structure town, QV_Region? region, ScenarioController sc, bool isOwn)
    {
        // The units in the port and on the airfield are secret, so only the owner sees them.
        if (town.isPort && isOwn)
            yield return new("port", L.str("Structure_Prop_Inside_Port"), inside(DomainType.Sea));
        if (town.isAirport && isOwn)
            yield return new("airport", L.str("Structure_Prop_Inside_Airport"), inside(DomainType.Air));
        if (RegionPage.suppliedSides(region) is { } row)
            yield return row;
        // Cards that have an effect on the town are not shown if the fog of war hides the region from the player.
        if (isOwn || region is not { isUnderFow: true })
            foreach (var card in cardsOver(town, sc))
                yield return new("card", L.str("Structure_Prop_Card"), L.str(card.name));
        if (town.isPort && mainOf(nation => nation.mainPort) is { } sailors)
            yield return new("port", L.str("Structure_Prop_Main_Port"), InfoPage.nation(sailors, sc));
        if (town.isAirport && mainOf(nation => nation.mainAirport) is { } flyers)
            yield return new("airport", L.str("Structure_Prop_Main_Airport"), InfoPage.nation(flyers, sc));

        string inside(DomainType domain) => town.toStack.withMainMoveDomain(domain).count.ToString();
        QV_Nation? mainOf(Func<QV_Nation, QV_Structure?> home) => sc.nationSides.toNationList.Find(nation => home(nation) == town);
    }
}
