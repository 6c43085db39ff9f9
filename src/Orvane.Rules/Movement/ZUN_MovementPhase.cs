namespace Orvane.Rules;

/// <summary>What the four movement phases share.</summary>
public abstract partial class ZUN_MovementPhase : QV_Phase
{
    protected override void resetImpl(bool loading) => showNextPhaseButton = false;
}
