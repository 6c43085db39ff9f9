namespace Orvane.Rules;

// Saves which stacks a human player has paid for in the middle of the phase, because the treasury is charged only at its end. The units
// chosen for the penalty are saved with a modifier of their own.
public partial class ZUN_PhaseMaintenance
{
    // The stacks that were paid for when the war was saved: the id of one unit of each. Null when there is none.
    List<Guid>? leftPaid;

    void takeUpAgain()
    {
        if (leftPaid is not { Count: > 0 })
        {
            payPossibleStacks();
            return;
        }
        currentMode = MaintenanceModeType.Maintenance;
        foreach (var item in lists(DomainType.All).SelectMany(list => list.toList).ToList())
            if (item.stack.Any(unit => leftPaid.Contains(unit.id)))
                pay(item.stack);
    }

    IEnumerable<Guid> paidFor() => from list in lists(DomainType.All) from item in list.toList where item.paid select item.stack[0]!.id;

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if ((currentPlayer is { isHuman: true } ? paidFor() : leftPaid) is { } paid)
            record["paidStacks"] = paid.Select(id => (object?)id.ToString()).ToList();
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        leftPaid = ParserUtil.has(dictionary, "paidStacks") ? ParserUtil.getGuidListFromDict(dictionary, "paidStacks") ?? [] : null;
        return base.fromDictionary(dictionary);
    }
}
