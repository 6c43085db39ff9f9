namespace Orvane.Rules;

/// <summary>Reports one delivery to one destination.</summary>
public readonly record struct ReinforcementResult
{
    /// <summary>At least one unit arrived.</summary>
    public bool isSuccess { get; }

    public string? rejectionMessage { get; }
    public string? destinationName { get; }
    public QV_UnitStack? acceptedUnits { get; }
    public QV_UnitStack? rejectedUnits { get; }

    /// <summary>Who stood in the receiving place before.</summary>
    public QV_UnitStack? previousUnits { get; }

    public QV_Region? destinationRegion { get; }

    public ReinforcementResult(bool success)
    {
        isSuccess = success;
        rejectedUnits = new();
        if (!success) return;
        rejectionMessage = destinationName = "";
        (acceptedUnits, previousUnits) = (new(), new());
    }

    public ReinforcementResult(QV_UnitStack? stack, string? destination)
    {
        if (stack is null || stack.isEmpty) return;
        (isSuccess, acceptedUnits, destinationName, rejectionMessage) = (true, stack, destination ?? "", "");
    }

    public ReinforcementResult(QV_UnitStack? stack, string? destination, QV_Region? region, QV_UnitStack? previous, QV_UnitStack? rejected,
        string? message)
    {
        rejectionMessage = message;
        if (stack is null) return;
        (isSuccess, acceptedUnits, previousUnits, rejectedUnits) = (!stack.isEmpty, stack, previous, rejected ?? new());
        (destinationName, destinationRegion) = (destination ?? "", region);
    }

    public override string ToString() => $"{acceptedUnits} arrive in {destinationName}";
}
