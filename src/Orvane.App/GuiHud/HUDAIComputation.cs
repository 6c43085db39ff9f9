namespace Orvane.App;

/// <summary>Says that a computer player thinks. A short thought shows nothing.</summary>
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
