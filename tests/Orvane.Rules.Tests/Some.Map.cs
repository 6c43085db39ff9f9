namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>A region of the map with one place for stacks. It takes part in the game only once it has a connection.</summary>
    public static QV_Region region(ScenarioController sc, string name, QV_NationSide? side = null, DomainType domain = DomainType.Land)
    {
        var region = new QV_Region
        {
            name = name,
            enabled = true,
            nationSide = side,
            terrain = new QV_Terrain { domain = domain },
        };
        region.addAnchor(RegionAnchorType.UnitsStack).isDefaultAnchor = true;
        sc.terrains.addTerrain(region.terrain);
        sc.regions.add(region);
        return region;
    }

    public static RegionConnection connection(
        ScenarioController sc,
        QV_Region a,
        QV_Region b,
        LocomotionType way = LocomotionType.None,
        NaturalType between = NaturalType.None
    )
    {
        var connection = new RegionConnection
        {
            pLocomotionType = way,
            naturalType = between,
            regionA = a,
            regionB = b,
        };
        sc.regionsConnections.add(connection);
        a.connections = [.. a.connections ?? [], connection];
        b.connections = [.. b.connections ?? [], connection];
        return connection;
    }

    /// <summary>A structure that belongs to the nation of the region. Without any of the flags it is just a town.</summary>
    public static QV_Structure structure(
        ScenarioController sc,
        QV_Region region,
        bool port = false,
        bool airport = false,
        bool fort = false
    )
    {
        var structure = new QV_Structure
        {
            name = $"Town of {region.name}",
            nation = region.nation,
            isPort = port,
            isAirport = airport,
            isFortification = fort,
        };
        sc.structures.addStructure(structure);
        ((RegionAnchorStructure)region.addAnchor(RegionAnchorType.Structure)).structure = structure;
        return structure;
    }
}
