namespace Orvane.Rules;

// Whether a structure is besieged or blockaded stands on the structure; these look and store.
public partial class ZUN_PhaseSiege
{
    public static bool isInSiege(QV_Region? region, ScenarioController? sc) => throw new NotImplementedException();
    public static bool verifyBlockade(QV_Region? region) => throw new NotImplementedException();
    public static bool hasSiege(QV_Region? region, bool withModificators) => throw new NotImplementedException();
    public static void setSiege(QV_Region? region, bool value) => throw new NotImplementedException();
    public static void setBlockade(QV_Region? region, bool value) => throw new NotImplementedException();
}
