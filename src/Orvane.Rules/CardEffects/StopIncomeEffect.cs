namespace Orvane.Rules;

/// <summary>Stops the income of a side, or of every side.</summary>
public partial class StopIncomeEffect : CardEffect
{
    public QV_NationSide? targetSide { get; set; }
    public bool restrictedToZone { get; set; }
}
