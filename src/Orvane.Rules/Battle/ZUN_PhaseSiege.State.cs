namespace Orvane.Rules;

// Whether a region is under siege or blockade. This is tested with the units that are there now, and stored on the structure.
public partial class ZUN_PhaseSiege
{
    const int leastBesiegers = 2;

    public static bool isInSiege(QV_Region? region, ScenarioController? sc) =>
        region?.structure is { } structure
        && sc != null
        && isInSiege(region, structure, region.unitsEnemy(sc.nationSides.sideFor(structure.nation), false), sc);

    /// <summary>Whether the region would be under siege if the stack came there.</summary>
    public static bool isInSiege(QV_Region? region, QV_UnitStack? enemy, ScenarioController? sc) =>
        region?.structure is { } structure
        && enemy is { isEmpty: false }
        && sc?.nationSides.sideFor(enemy) is { } side
        && !side.contains(structure.nation)
        && isInSiege(region, structure, new QV_UnitStack(enemy).addUnit(region.unitsAllied(side, false)).withoutHidden(), sc);

    static bool isInSiege(QV_Region region, QV_Structure structure, QV_UnitStack enemies, ScenarioController sc) =>
        structure.isFortification && !region.isInBattle && canBesiege(enemies) && (!needsBlockade(structure, sc) || verifyBlockade(region));

    /// <summary>Whether a siege of the region fails only because its port is not blockaded.</summary>
    public static bool isInSiegeIfBlockade(QV_Region? region, ScenarioController? sc) =>
        region?.structure is { isFortification: true } structure
        && sc != null
        && needsBlockade(structure, sc)
        && !region.isInBattle
        && canBesiege(region.unitsEnemy(sc.nationSides.sideFor(structure.nation), false))
        && !verifyBlockade(region);

    static bool needsBlockade(QV_Structure structure, ScenarioController sc) =>
        structure.isPort && sc.current is { sRule_siegeNeedsBlockade: true };

    static bool canBesiege(QV_UnitStack enemies)
    {
        int besiegers = 0;
        foreach (var unit in enemies)
            if (unit is { isCombat: true, mainMoveDomain: DomainType.Land })
                besiegers++;
        return besiegers >= leastBesiegers;
    }

    /// <summary>The text keys of what is missing for a siege of the enemy fortress in the region. Units of the stack's side that are
    /// already there are counted too. Empty when nothing is missing, or when the region has a battle or no enemy fortress.</summary>
    public static List<string> lackingForSiege(QV_Region region, QV_UnitStack stack, ScenarioController sc)
    {
        if (
            region is not { isInBattle: false, structure: { isFortification: true } structure }
            || sc.nationSides.sideFor(stack) is not { } side
            || side.contains(structure.nation)
        )
            return [];
        List<string> lacking = [];
        if (!canBesiege(new QV_UnitStack(stack).addUnit(region.unitsAllied(side, false)).withoutHidden()))
            lacking.Add("Siege_Lacks_Units");
        if (needsBlockade(structure, sc) && !verifyBlockade(region))
            lacking.Add("Siege_Lacks_Blockade");
        return lacking;
    }

    /// <summary>Whether there are enemy ships in a sea at the port, and no visible ships of the port's own side.</summary>
    public static bool verifyBlockade(QV_Region? region) => verifyBlockade(region, null, null);

    /// <summary>Whether the port would be blockaded if `fleet` were in the sea `fleetIn`.</summary>
    static bool verifyBlockade(QV_Region? region, QV_Region? fleetIn, QV_UnitStack? fleet)
    {
        if (region?.structure is not { isPort: true } port || GM.nationSides.sideFor(port.nation) is not { } side)
            return false;
        return portNeighbours(region).Any(sea => sea.domain == DomainType.Sea && isClosed(sea, side, sea == fleetIn ? fleet : null));
    }

    static bool isClosed(QV_Region sea, QV_NationSide side, QV_UnitStack? arriving)
    {
        bool isOwn = arriving != null && side.contains(arriving.nation);
        if (isOwn && !arriving!.isHidden() || !sea.unitsAllied(side, false).isHidden())
            return false;
        return sea.unitsEnemy(side, false).countFor(UnitCategoryType.Combat) > 0
            || !isOwn && QV_UnitStack.countFor(UnitCategoryType.Combat, arriving) > 0;
    }

    static IEnumerable<QV_Region> portNeighbours(QV_Region region) =>
        (region.connections ?? [])
            .Where(connection => connection.hasPort())
            .Select(connection => connection.connectedRegion(region))
            .OfType<QV_Region>();

    /// <summary>The ports that a fleet would blockade by going there. `broken` are the ports whose blockade the fleet would end. Changes
    /// nothing.</summary>
    public static List<QV_Region>? simulateBlockade(
        QV_Region? dest,
        QV_UnitStack? moving,
        ScenarioController? sc,
        out List<QV_Region>? broken
    )
    {
        broken = null;
        if (dest == null || sc == null || moving == null || sc.nationSides.sideFor(moving) == null)
            return null;

        List<QV_Region> closed = [],
            opened = [];
        foreach (var port in portNeighbours(dest))
            if (verifyBlockade(port, dest, moving) is var isClosed && isClosed != hasBlockade(port))
                (isClosed ? closed : opened).Add(port);
        broken = opened;
        return closed;
    }

    /// <summary>Updates the blockades and sieges of the region and of the ports around it. Call this after units have come or gone, or the
    /// owner has changed.</summary>
    public static void updateBlockades(QV_Region? region, ScenarioController? sc)
    {
        if (region == null || sc == null)
            return;
        foreach (var port in portNeighbours(region).Prepend(region))
            updateBlockade(port, sc);
    }

    static void updateBlockade(QV_Region port, ScenarioController sc)
    {
        bool isClosed = verifyBlockade(port);
        if (isClosed == hasBlockade(port))
            return;
        setBlockade(port, isClosed);
        setSiege(port, isInSiege(port, sc));
    }

    /// <summary>Ends sieges and battles in which only one side is left, because the other has starved or was killed by a card. Otherwise
    /// the siege would cut off the structure for ever, and the army could never leave the battle.</summary>
    public static void liftAbandoned(ScenarioController sc)
    {
        foreach (var region in sc.regions.regions)
        {
            if (region.isInBattle && region.anchorsSide().Count < 2)
                sc.pay(sc.updateBattleStatus(region), region);
            if (region.structure == null || region.isInBattle)
                continue;
            updateBlockade(region, sc);
            if (hasSiege(region, false) && !isInSiege(region, sc))
                setSiege(region, false);
        }
    }

    public static bool hasSiege(QV_Region? region, bool withModificators) =>
        region?.structuresAnchor is { enabled: true, structure: { } structure } && structure.hasSiege(withModificators);

    public static void setSiege(QV_Region? region, bool siege) => region?.structure?.setSiege(siege);

    public static bool hasBlockade(QV_Region? region) => region?.structure?.hasBlockade == true;

    public static void setBlockade(QV_Region? region, bool blockade)
    {
        if (region?.structure is { } structure)
            structure.hasBlockade = blockade;
    }
}
