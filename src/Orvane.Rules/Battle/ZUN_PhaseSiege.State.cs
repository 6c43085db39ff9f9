namespace Orvane.Rules;

// Whether a region is under siege or blockade: tested from what stands there now, and stored on its structure.
public partial class ZUN_PhaseSiege
{
    public static bool isInSiege(QV_Region? region, ScenarioController? sc) => throw new NotImplementedException();
    public static bool verifyBlockade(QV_Region? region) => throw new NotImplementedException();
    public static bool hasSiege(QV_Region? region, bool withModificators) => throw new NotImplementedException();
    public static void setSiege(QV_Region? region, bool siege) => throw new NotImplementedException();
    public static bool hasBlockade(QV_Region? region) => throw new NotImplementedException();
    public static void setBlockade(QV_Region? region, bool blockade) => throw new NotImplementedException();
}
