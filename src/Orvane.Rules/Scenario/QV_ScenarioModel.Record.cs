using System.Globalization;

namespace Orvane.Rules;

// The file of a scenario contains the whole record. A save contains what changes during a war, and is read over the scenario.
public partial class QV_ScenarioModel
{
    const string dateFormat = "M/d/yyyy h:mm:ss tt";

    public override bool fromDictionary(Dictionary<string, object?>? parser)
    {
        if (!base.fromDictionary(parser))
            return false;
        var record = parser!;

        match.fromDictionary(ParserUtil.getFromDict<Dictionary<string, object?>>(record, "match"));
        currentTurn = number("turnCount", currentTurn);
        mapWidth = number("mapW", mapWidth);
        mapHeight = number("mapH", mapHeight);
        firstTurn = number("firstTurn", firstTurn);
        lastTurn = number("lastTurn", lastTurn);
        turnsSurvivedWithoutSupply = number("unsuppliedSurvival", turnsSurvivedWithoutSupply);
        turnTimeUnit = ParserUtil.getEnumFromDict(record, "turnTimeUnit", turnTimeUnit);
        turnTimeUnitNumber = number("turnTimeUnitNumber", turnTimeUnitNumber) is not 0 and var units ? units : 1;
        currentRandomSeed = number("currentRandomSeed", currentRandomSeed);
        initialRandomSeed = number("initialRandomSeed", initialRandomSeed);

        sRule_siegeNeedsBlockade = flag("siegeNeedsBlocus", sRule_siegeNeedsBlockade);
        sRule_blockadeStopsSupply = flag("activateBlocusRule", sRule_blockadeStopsSupply);
        sRule_noLeaderLossPhase = flag("noLeaderLossPhase", sRule_noLeaderLossPhase);
        sRule_retreatPriorToFortress = flag("retreatPriorToFortress", sRule_retreatPriorToFortress);
        sRule_navalBattleTwoRounds = flag("navalBattleTwoRounds", sRule_navalBattleTwoRounds);

        lastDatePlayed = ParserUtil.has(record, "lastDatePlayed") ? dateFrom(text("lastDatePlayed", ""), lastDatePlayed) : Clock.now;
        playedTime = TimeSpan.TryParse(text("playedTime", ""), CultureInfo.InvariantCulture, out var played) ? played : TimeSpan.Zero;
        backgroundMap = text("backgroundMap", backgroundMap);
        loadingScreen = text("loadingScreen", loadingScreen);

        if (ParserUtil.find(record, "startDate", out var start))
            startDate.fromDictionary(dictionary(start));
        if (ParserUtil.find(record, "currentDate", out var now))
            currentDate.fromDictionary(dictionary(now));
        else
            currentDate = new HistoricalDate { date = startDate.date, era = startDate.era };
        if (ParserUtil.find(record, "endDate", out var end))
            endDate.fromDictionary(dictionary(end));

        longDescription = text("longDescription", longDescription);
        shortDescription = text("shortDescription", shortDescription);
        // Each id is read separately, so that the other ids are still read if one is unreadable.
        foreach (string id in ParserUtil.getStringListFromDict(record, "sideOrder") ?? [])
            if (Guid.TryParse(id, out var side))
                sideOrder.Add(side);
        if (ParserUtil.getFromDict<Dictionary<string, object?>>(record, "eraYears") is { } years)
            readEraYears(years);
        readPictures(record);

        ambientLandBattleSounds = ParserUtil.getStringListFromDict(record, "landBattleAmbiences", ambientLandBattleSounds);
        ambientNavalBattleSounds = ParserUtil.getStringListFromDict(record, "navalBattleAmbiences", ambientNavalBattleSounds);
        ambientAirBattleSounds = ParserUtil.getStringListFromDict(record, "aerialBattleAmbiences", ambientAirBattleSounds);
        ambientSiegeBattleSounds = ParserUtil.getStringListFromDict(record, "siegeAmbiences", ambientSiegeBattleSounds);
        localMusicAddedToDefault = flag("localMusicAddedToDefault", localMusicAddedToDefault);
        readSettings(record);

        usesTensionIndex = flag("usesTensionIndex", usesTensionIndex);
        tutorial = flag("tutorial", tutorial);
        initialTensionIndex = number("initialTensionIndex", initialTensionIndex);
        tensionIndex = number("tensionIndex", initialTensionIndex);
        tensionIndexName = text("tensionIndexName", tensionIndexName);
        normalCardDrawnPerTurn = number("normalCardDrawAmount", normalCardDrawnPerTurn);
        allowExtraCardsAfterPurchase = flag("allowExtraCardsAfterPurchase", allowExtraCardsAfterPurchase);
        versionNumber = number("versionNumber", versionNumber);
        saveSystemVersion = text("saveVersion", saveSystemVersion);

        if (ParserUtil.getFromDict<List<object?>>(record, "victoryConditions") is { } entries)
            readVictoryConditions(entries.OfType<Dictionary<string, object?>>());
        outcomeType = ParserUtil.getEnumFromDict(record, "outcomeType", GameOutcomeType.None);
        loosingConditions = withMet("loosingVCs", loosingConditions);
        winningConditions = withMet("winningVCs", winningConditions);

        idSeed = number("idSeed", 0);
        idDraws = draws("idDraws");
        randomDraws = draws("randomDraws");
        return true;

        int number(string key, int known) => ParserUtil.getInt32FromDict(record, key, known);
        bool flag(string key, bool known) => ParserUtil.getBooleanFromDict(record, key, known);
        string text(string key, string known) => ParserUtil.getStringFromDict(record, key, known);

        // When a war is loaded, as many random numbers are drawn as before the save. A damaged file may contain so large a number that this
        // would never end, so such a number is refused.
        long draws(string key) =>
            ParserUtil.getInt64FromDict(record, key, 0) is >= 0 and <= 100_000_000 and var count
                ? count
                : throw new FormatException($"\"{key}\" is no number of draws");

        Dictionary<string, object?> dictionary(object? value)
        {
            if (value is string)
                ReadingNotes.current?.misread(value, "which does not belong there");
            return value as Dictionary<string, object?> ?? [];
        }

        List<VictoryCondition>? withMet(string key, List<VictoryCondition>? known) =>
            ParserUtil.getGuidListFromDict(record, key, null) is { } ids
                ? [.. known ?? [], .. ids.Select(victoryCondition).OfType<VictoryCondition>()]
                : known;
    }

    // Dates may contain a narrow space between the time and AM or PM, because newer culture data write it there.
    static DateTime dateFrom(string text, DateTime known) =>
        DateTime.TryParse(text.Replace('\u202F', ' '), CultureInfo.InvariantCulture, out var date) ? date : known;

    void readEraYears(Dictionary<string, object?> years)
    {
        eraYears = [];
        foreach (string year in years.Keys)
            if (uint.TryParse(year, NumberStyles.None, CultureInfo.InvariantCulture, out uint number))
                eraYears[number] = ParserUtil.getEnumFromDict(years, year, ScenarioEraType.None);
    }

    /// <summary>Reads the victory conditions. If a save is read over its scenario, conditions that the scenario did not have when the war
    /// was saved are switched off.</summary>
    void readVictoryConditions(IEnumerable<Dictionary<string, object?>> entries)
    {
        var newer = victoryConditionsArray()?.ToHashSet() ?? [];
        foreach (var (place, entry) in entries.Index())
        {
            if (victoryCondition(idFromDictionary(entry)) is { } known)
            {
                known.fromDictionary(entry);
                newer.Remove(known);
                continue;
            }
            var condition = VictoryCondition.create(ParserUtil.getEnumFromDict(entry, "type", VictoryConditionType.None));
            if (condition == null)
                continue;
            // Saves find conditions by their ids. So a condition without an id in the file gets the same one whenever the file is read.
            condition.id = new Guid(place + 1, 0, 0, new byte[8]);
            condition.fromDictionary(entry);
            addVictoryCondition(condition);
        }
        foreach (var condition in newer)
            condition.setEnabled(false);
    }

    /// <summary>The record for a save. The id of the scenario is left out, since the scenario's own file has it.</summary>
    public override Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> record = new()
        {
            ["name"] = name,
            ["versionNumber"] = versionNumber,
            ["saveVersion"] = SharedData.saveSystemVersion,
            ["build"] = $"{BuildInfo.hash}; {BuildInfo.date}; {BuildInfo.dateVers}",
            ["match"] = match.toDictionary(),
            ["loadingScreen"] = loadingScreen,
            ["currentDate"] = currentDate.toDictionary(),
            ["turnCount"] = currentTurn,
            ["playedTime"] = (playedTime + (Clock.now - beginPlayTime)).ToString("c", CultureInfo.InvariantCulture),
            ["lastDatePlayed"] = lastDatePlayed.ToString(dateFormat, CultureInfo.InvariantCulture),
            ["normalCardDrawAmount"] = normalCardDrawnPerTurn,
            ["allowExtraCardsAfterPurchase"] = allowExtraCardsAfterPurchase,
            ["outcomeType"] = outcomeType.ToString(),
            ["currentRandomSeed"] = currentRandomSeed,
            ["initialRandomSeed"] = initialRandomSeed,
        };
        if (loosingConditions is { Count: > 0 })
            record["loosingVCs"] = idsOf(loosingConditions);
        if (winningConditions is { Count: > 0 })
            record["winningVCs"] = idsOf(winningConditions);
        if (conditions is { Count: > 0 })
            record["victoryConditions"] = conditions.Select(condition => (object?)condition.toDictionary()).ToList();
        writeSettings(record);
        if (eraYears != null)
            record["eraYears"] = eraYears.ToDictionary(
                entry => entry.Key.ToString(CultureInfo.InvariantCulture),
                entry => (object?)entry.Value.ToString()
            );
        record["tensionIndex"] = tensionIndex;
        record["idSeed"] = idSeed;
        record["idDraws"] = idDraws;
        record["randomDraws"] = randomDraws;
        return new() { ["scenario"] = record };

        static List<object?> idsOf(List<VictoryCondition> met) => [.. met.Select(condition => condition.id.ToString())];
    }

    /// <param name="withDefaults">Whether to add the default victory conditions. False if a save will be read over the scenario: the save
    /// contains them already, so they would exist twice.</param>
    public void updateIdModels(ScenarioController? sc, bool withDefaults = true)
    {
        if (sc == null)
            return;
        // An id that belongs to no side is a mistake in the file. It is removed, so that the other sides can still play. If no id is left,
        // nobody could play, so loading fails.
        sideOrder.RemoveAll(id => sc.nationSides[id] == null);
        if (sideOrder.Count == 0)
            throw new InvalidDataException("the scenario's sideOrder names no side, so nobody would ever play");
        foreach (var condition in conditions ?? [])
            condition.updateIdModels(sc);
        loosingConditions = loosingConditions?.Select(met => victoryCondition(met.id) ?? met).ToList();
        winningConditions = winningConditions?.Select(met => victoryCondition(met.id) ?? met).ToList();
        if (withDefaults)
            addDefaultVictoryConditions(sc);
    }
}
