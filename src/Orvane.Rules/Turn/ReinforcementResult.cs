namespace Orvane.Rules;

/// Reports one delivery to one destination.
public readonly record struct ReinforcementResult
{
    /// At least one unit arrived.
    public bool isSuccess { get; }

    public string? rejectionMessage { get; }
    public string? destinationName { get; }
    public QV_UnitStack? acceptedUnits { get; }
    public QV_UnitStack? rejectedUnits { get; }

    /// Who stood in the receiving place before.
    public QV_UnitStack? previousUnits { get; }

    public QV_Region? destinationRegion { get; }

    public ReinforcementResult(bool success)
    {
        isSuccess = success;
        rejectedUnits = new();
        if (!success)
            return;
        rejectionMessage = destinationName = "";
        (acceptedUnits, previousUnits) = (new(), new());
    }

    public ReinforcementResult(QV_UnitStack? stack, string? destination)
    {
        if (stack == null || stack.isEmpty)
            return;
        (isSuccess, acceptedUnits, destinationName, rejectionMessage) = (true, stack, destination ?? "", "");
    }

    public ReinforcementResult(
        QV_UnitStack? stack,
        string? destination,
        QV_Region? region,
        QV_UnitStack? previous,
        QV_UnitStack? rejected,
        string? message
    )
    {
        rejectionMessage = message;
        if (stack == null)
            return;
        (isSuccess, acceptedUnits, previousUnits, rejectedUnits) = (!stack.isEmpty, stack, previous, rejected ?? new());
        (destinationName, destinationRegion) = (destination ?? "", region);
    }

    public override string ToString() => $"{acceptedUnits} arrive in {destinationName}";
}
