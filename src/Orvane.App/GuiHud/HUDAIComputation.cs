namespace Orvane.App;

/// <summary>Says that a computer player is thinking. Nothing is shown if that takes less than half a second.</summary>
sealed class HUDAIComputation : WaitingGears
{
    public HUDAIComputation()
    {
        patience = .5f;
        anchor = Anchor.top;
        margin = new(0, 96, 0, 0);
        children.Add(new Label(L.str("Phase_AIComputation")) { font = Cuts.caption });
    }
}
