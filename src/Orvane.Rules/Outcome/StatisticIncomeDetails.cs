namespace Orvane.Rules;

/// <summary>What one player's income of a turn was made of.</summary>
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
    /// <summary>The answer where no income phase has run.</summary>
    public static StatisticIncomeDetails none { get; } = new(0, 0, 0, 0, 0, 1, false);

    /// <summary>The income of the turn, without what cards paid before the phase. The treasury is not part of it.</summary>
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
