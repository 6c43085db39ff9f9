namespace Orvane.Rules;

/// <summary>The result of one arrival at one destination.</summary>
public readonly record struct ReinforcementResult
{
    /// <summary>Whether at least one unit arrived.</summary>
    public bool isSuccess { get; }

    // Both contain the keys of texts, one in each line, because the player may read them in another language after loading.
    public string? rejectionMessage { get; }
    public string? destinationName { get; }

    public QV_UnitStack? acceptedUnits { get; }
    public QV_UnitStack? rejectedUnits { get; }

    /// <summary>The units that were already at the destination.</summary>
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

    public Dictionary<string, object?> toDictionary() =>
        new()
        {
            ["destination"] = destinationName,
            ["region"] = destinationRegion?.id.ToString(),
            ["accepted"] = ids(acceptedUnits),
            ["rejected"] = ids(rejectedUnits),
            ["message"] = rejectionMessage,
        };

    static List<object?>? ids(QV_UnitStack? units) => units?.Select(unit => (object?)unit.id.ToString()).ToList();

    /// <summary>Reads a result from a save. Call this when all units have been loaded. The previous units are not saved.</summary>
    public static ReinforcementResult from(Dictionary<string, object?> record, ScenarioController sc)
    {
        return new(
            units("accepted"),
            ParserUtil.getStringFromDict(record, "destination", ""),
            sc.regions[ParserUtil.getGuidFromDict(record, "region", Guid.Empty)],
            null,
            units("rejected"),
            ParserUtil.getStringFromDict(record, "message", "")
        );

        QV_UnitStack units(string key) =>
            new((ParserUtil.getGuidListFromDict(record, key) ?? []).Select(id => sc.units[id]).OfType<QV_Unit>());
    }

    public override string ToString() => $"{acceptedUnits} arrive in {destinationName}";
}
