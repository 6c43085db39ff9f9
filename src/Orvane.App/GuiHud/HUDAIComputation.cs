namespace Orvane.App;

/// <summary>Shows that a computer player is thinking. It appears only after half a second, so that short waits show nothing.</summary>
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
