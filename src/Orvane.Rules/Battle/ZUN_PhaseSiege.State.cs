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

    /// <summary>Enemy fleets lie in a sea that the port opens on, and no ship of its own side can be seen there.</summary>
    public static bool verifyBlockade(QV_Region? region)
    {
        if (region?.structure is not { isPort: true } port || GM.scenarioController.nationSides.sideFor(port.nation) is not { } side) return false;
        return region.connectionsWith(LocomotionType.Port).Select(connection => connection.connectedRegion(region)).Any(sea =>
            sea is { domain: DomainType.Sea }
            && !sea.unitsEnemy(side, false).withCategory(UnitCategoryType.Combat).isEmpty
            && sea.unitsAllied(side, false).withoutHidden().isEmpty);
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
