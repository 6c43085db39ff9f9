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
        // Sieges in the fog of war are secret.
        if (region is not { isUnderFow: true } && town.hasSiege(false))
            yield return new("siege", L.str("Info_Siege"), true);
    }

    /// <summary>The defence of the walls together with that of the terrain.</summary>
    public static int defence(QV_Structure town, QV_Region? region) => town.baseSurrenderValue + (region?.terrain?.siegeModifier ?? 0);

    /// <summary>Says how strong the fortress is. The number needs an explanation: players take a fortress of 0 for one without walls.</summary>
    public static string strengthOf(QV_Structure town, QV_Region? region) => L.str("Town_Fortress", defence(town, region));

    /// <summary>The number of steps in the town, and how much they add to the strength of a siege. Units that are about to enter are
    /// included. Empty if they add nothing.</summary>
    public static string crowding(QV_Structure town, QV_UnitStack? entering = null) =>
        town.isFortification && ZUN_PhaseSiege.crowding(new QV_UnitStack(town.toStack).addUnit(entering)) is (var steps, > 0 and var bonus)
            ? L.str("Town_Crowding", steps, bonus)
            : "";

    /// <summary>The cards that affect the town, for example protect or close it.</summary>
    public static IEnumerable<QV_Card> cardsOver(QV_Structure town, ScenarioController sc) =>
        town.getModificators().Select(mod => sc.cards.cardWithEffectId(mod.originObjectId)).OfType<QV_Card>().Distinct();

    static IEnumerable<InfoRow> rows(QV_Structure town, QV_Region? region, ScenarioController sc, bool isOwn)
    {
        // Only the owner may know which units are inside.
        if (town.isPort && isOwn)
            yield return new("port", L.str("Structure_Prop_Inside_Port"), inside(DomainType.Sea));
        if (town.isAirport && isOwn)
            yield return new("airport", L.str("Structure_Prop_Inside_Airport"), inside(DomainType.Air));
        if (RegionPage.suppliedSides(region) is { } row)
            yield return row;
        // Played cards are public, but what happens in the fog of war is not.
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
