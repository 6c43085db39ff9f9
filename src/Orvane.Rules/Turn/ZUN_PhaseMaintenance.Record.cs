namespace Orvane.Rules;

// What a person has paid for when a war is saved in the middle of the phase: the treasury is charged only at its end. Whom he gave up
// bears the mark of it.
public partial class ZUN_PhaseMaintenance
{
    // One unit of each stack.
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
