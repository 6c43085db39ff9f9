namespace Orvane.Rules;

/// <summary>Reports one delivery to one destination.</summary>
public readonly record struct ReinforcementResult
{
    public bool isSuccess { get; init; }
    public string rejectionMessage { get; init; }
    public string destinationName { get; init; }
    public QV_UnitStack? acceptedUnits { get; init; }
    public QV_UnitStack? rejectedUnits { get; init; }
    public QV_UnitStack? previousUnits { get; init; }
    public QV_Region? destinationRegion { get; init; }

    public override string ToString() => $"{acceptedUnits} arrive in {destinationName}";
}
