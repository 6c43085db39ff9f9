namespace Orvane.Rules;

/// <summary>The parts of a player's income in one turn.</summary>
public readonly record struct StatisticIncomeDetails(
    int baseTreasury,
    int structuresIncome,
    int regionsIncome,
    int cardsIncome,
    int scenarioIncome,
    float multiplier,
    bool isActualValue
)
{
    /// <summary>The value for a turn in which the player had no income phase.</summary>
    public static StatisticIncomeDetails none { get; } = new(0, 0, 0, 0, 0, 1, false);

    /// <summary>The income of the turn. The treasury and what cards paid before the income phase are not included.</summary>
    public int value() => (int)((structuresIncome + regionsIncome + cardsIncome + scenarioIncome) * multiplier);

    public Dictionary<string, object?> toDictionary() =>
        new()
        {
            ["baseTreasury"] = baseTreasury,
            ["structures"] = structuresIncome,
            ["regions"] = regionsIncome,
            ["cards"] = cardsIncome,
            ["scenario"] = scenarioIncome,
            ["multiplier"] = multiplier,
            ["actual"] = isActualValue,
        };

    public static StatisticIncomeDetails fromDictionary(Dictionary<string, object?>? dictionary) =>
        dictionary == null
            ? none
            : new(
                ParserUtil.getInt32FromDict(dictionary, "baseTreasury", 0),
                ParserUtil.getInt32FromDict(dictionary, "structures", 0),
                ParserUtil.getInt32FromDict(dictionary, "regions", 0),
                ParserUtil.getInt32FromDict(dictionary, "cards", 0),
                ParserUtil.getInt32FromDict(dictionary, "scenario", 0),
                ParserUtil.getFloatFromDict(dictionary, "multiplier", 1),
                ParserUtil.getBooleanFromDict(dictionary, "actual", false)
            );
}
