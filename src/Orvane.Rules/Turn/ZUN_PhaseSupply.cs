namespace Orvane.Rules;

/// <summary>Supply is traced and units without it suffer.</summary>
public partial class ZUN_PhaseSupply : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Supply);
        showNextPhaseButton = false;
    }
}
