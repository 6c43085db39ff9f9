namespace Orvane.Rules;

// Whether a region is under siege or blockade: tested from what stands there now, and stored on its structure.
public partial class ZUN_PhaseSiege
{
    const int leastBesiegers = 2;

    public static bool isInSiege(QV_Region? region, ScenarioController? sc)
    {
        if (region is null || sc is null || region.isInBattle || region.structure is not { isFortification: true } structure) return false;
        var besiegers = region.unitsEnemy(sc.nationSides.sideFor(structure.nation), false)
            .withCategory(UnitCategoryType.Combat).withMainMoveDomain(DomainType.Land);
        return besiegers.count >= leastBesiegers
            && (!structure.isPort || sc.current?.sRule_siegeNeedsBlockade != true || verifyBlockade(region));
    }

    /// <summary>The same once that stack has come too.</summary>
    public static bool isInSiege(QV_Region? region, QV_UnitStack? enemy, ScenarioController? sc)
    {
        if (region is null || sc is null || enemy is null or { isEmpty: true } || region.isInBattle) return false;
        if (region.structure is not { isFortification: true } structure) return false;
        var side = sc.nationSides.sideFor(enemy);
        if (side is null || side.contains(structure.nation)) return false;

        var besiegers = new QV_UnitStack(enemy).addUnit(region.unitsAllied(side, false))
            .withoutHidden().withCategory(UnitCategoryType.Combat).withMainMoveDomain(DomainType.Land);
        return besiegers.count >= leastBesiegers
            && (!structure.isPort || sc.current?.sRule_siegeNeedsBlockade != true || verifyBlockade(region));
    }

    /// <summary>Enemy fleets lie in a sea that the port opens on, and no ship of its own side can be seen there.</summary>
    public static bool verifyBlockade(QV_Region? region) => verifyBlockade(region, null, null);

    static bool verifyBlockade(QV_Region? region, QV_Region? entered, QV_UnitStack? fleet)
    {
        if (region?.structure is not { isPort: true } port || GM.scenarioController.nationSides.sideFor(port.nation) is not { } side) return false;
        return acrossPorts(region).Any(sea => sea.domain == DomainType.Sea
            && !with(sea.unitsEnemy(side, false), sea, friendly: false).withCategory(UnitCategoryType.Combat).isEmpty
            && with(sea.unitsAllied(side, false), sea, friendly: true).withoutHidden().isEmpty);

        QV_UnitStack with(QV_UnitStack units, QV_Region sea, bool friendly) =>
            sea == entered && side.contains(fleet!.nation) == friendly ? units.addUnit(fleet) : units;
    }

    static IEnumerable<QV_Region> acrossPorts(QV_Region region) =>
        region.connectionsWith(LocomotionType.Port).Select(connection => connection.connectedRegion(region)).OfType<QV_Region>();

    /// <summary>Answers the ports that a fleet would blockade by coming there, and those whose blockade it would break. It stays where it is.</summary>
    public static List<QV_Region>? simulateBlockade(QV_Region? dest, QV_UnitStack? moving, ScenarioController? sc, out List<QV_Region>? broken)
    {
        broken = null;
        if (dest is null || moving is null or { isEmpty: true } || sc?.nationSides.sideFor(moving) is null) return null;

        List<QV_Region> blockaded = [];
        broken = [];
        foreach (var port in acrossPorts(dest))
            if (verifyBlockade(port, dest, moving) is var blocked && blocked != hasBlockade(port)) (blocked ? blockaded : broken).Add(port);
        return blockaded;
    }

    /// <summary>Looks again at the ports around a region that somebody has entered or left, and at their sieges.</summary>
    public static void updateBlockades(QV_Region? region, ScenarioController? sc)
    {
        if (region is null || sc is null) return;
        foreach (var port in acrossPorts(region))
        {
            bool blocked = verifyBlockade(port);
            if (hasBlockade(port) == blocked) continue;
            setBlockade(port, blocked);
            setSiege(port, isInSiege(port, sc));
        }
    }

    public static bool hasSiege(QV_Region? region, bool withModificators) =>
        region?.structuresAnchor is { enabled: true, structure: { } structure } && structure.hasSiege(withModificators);

    public static void setSiege(QV_Region? region, bool siege) => region?.structure?.setSiege(siege);

    public static bool hasBlockade(QV_Region? region) => region?.structure?.hasBlockade == true;

    public static void setBlockade(QV_Region? region, bool blockade)
    {
        if (region?.structure is { } structure) structure.hasBlockade = blockade;
    }
}
