namespace Orvane.Rules;

// The details of the income are saved too, because the player may not have read them yet.
public partial class ZUN_PhaseIncome
{
    // The details as read from a file. They are kept here until all objects have been loaded.
    Dictionary<string, object?>? leftDetails;

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        record["incomeReceived"] = incomeReceived;
        if (incomeReceived)
            record["details"] = new Dictionary<string, object?>
            {
                ["regions"] = written(regionIncomeDetails),
                ["structures"] = written(structureIncomeDetails),
                ["cards"] = written(cardRegularIncomeDetails),
                ["once"] = written(cardPrePhaseIncomeDetails),
                ["percent"] = written(cardMultiplierDetails),
            };
        return record;
    }

    static Dictionary<string, object?>? written<T>(Dictionary<T, int>? details)
        where T : QV_CoreModel => details?.ToDictionary(one => one.Key.id.ToString(), one => (object?)one.Value);

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary is not { Count: > 0 })
            return false;
        incomeReceived = ParserUtil.getBooleanFromDict(dictionary, "incomeReceived", incomeReceived);
        leftDetails = ParserUtil.getFromDict<Dictionary<string, object?>>(dictionary, "details");
        return base.fromDictionary(dictionary);
    }

    public override void updateIdModels(ScenarioController sc)
    {
        if (leftDetails == null)
            return;
        regionIncomeDetails = read("regions", id => sc.regions[id]);
        structureIncomeDetails = read("structures", id => sc.structures[id]);
        cardRegularIncomeDetails = read("cards", id => sc.cards[id]);
        cardPrePhaseIncomeDetails = read("once", id => sc.cards[id]);
        cardMultiplierDetails = read("percent", id => sc.cards[id]);
        leftDetails = null;
    }

    Dictionary<T, int>? read<T>(string key, Func<Guid, T?> find)
        where T : QV_CoreModel
    {
        if (ParserUtil.getFromDict<Dictionary<string, object?>>(leftDetails, key) is not { } record)
            return null;
        Dictionary<T, int> details = [];
        foreach (string id in record.Keys)
            if (find(ParserUtil.toGuid(id, Guid.Empty)) is { } one)
                details[one] = ParserUtil.getInt32FromDict(record, id, 0);
        return details;
    }
}
