namespace Orvane.Rules;

/// <summary>Brings in the units that are due, and owns the schedule of the whole game.</summary>
public partial class ZUN_PhaseReinforcement : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Reinforcements);
        showNextPhaseButton = false;
    }

    public void addReinforcement(Reinforcement? reinforcement) => throw new NotImplementedException();

    /// <summary>Takes back everything an effect has scheduled.</summary>
    public void removeReinforcements(CardEffect? effect) => throw new NotImplementedException();

    public int getReinforcementDelayForSide(QV_NationSide? side) => throw new NotImplementedException();
}
