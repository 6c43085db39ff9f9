namespace Orvane.Rules;

public partial class ScenarioController
{
    /// <summary>Writes the war into its base folder, completely or not at all. Throws when that fails, so that nobody
    /// relies on a save that does not exist.</summary>
    /// <param name="force">Whether an existing save may be replaced.</param>
    public void save(bool force)
    {
        string folder = scenarioBaseDirPath;
        if (!force && GameFolder.allFiles.Any(file => File.Exists(Path.Combine(folder, file))))
            throw new FileExistsException("File already exists : " + folder);
        prepareSave(folder)();
    }

    /// <summary>Prepares a save in any folder. The war's base folder does not change. The returned action creates the contents and writes
    /// them, on any thread. The war must not change until it has finished. Throws an IOException when the war cannot be saved
    /// now.</summary>
    /// <param name="movesUp">Whether the save that is already in the folder is kept as the save of the previous phase. Otherwise it is
    /// replaced.</param>
    public Action prepareSave(string folder, bool movesUp = false)
    {
        if (current == null)
            throw new InvalidOperationException("There is no game to save.");
        if (table.isThinking)
            throw new IOException("The game was not saved: a computer is planning.");
        if (cards.cardPlayLock > 0)
            throw new IOException("The game was not saved: a card is being played.");
        if (phases.isInFight)
            throw new IOException("The game was not saved: a battle is being fought.");
        if (folder == "" || isScenarioFolder(folder))
            throw new IOException($"The game was not saved: it has no folder of its own ({folder}).");

        current.lastDatePlayed = dateOfSave();
        foreach (var player in players)
            player.updateDeck(current);
        current.randomDraws = chance.draws;
        (current.idSeed, current.idDraws) = (chance.idSeed, chance.idDraws);

        // All contents are created before the first byte is written, so that nothing is written if creating them fails.
        return () => GameFolder.write(folder, [.. filesOfGame()], movesUp);
    }

    /// <summary>The date to store in a save. A match by e-mail is continued from the save with the latest date. So each save must be later
    /// than the last one, even if the clock was set back. Files store whole seconds.</summary>
    DateTime dateOfSave()
    {
        var (now, last) = (Clock.now, current!.lastDatePlayed);
        return current.match.type != MatchType.Email || now - last >= oneSecond || DateTime.MaxValue - last < oneSecond
            ? now
            : last + oneSecond;
    }

    static readonly TimeSpan oneSecond = TimeSpan.FromSeconds(1);

    /// <summary>Creates the contents of a save without writing them. The first save takes long, because its code has to be compiled. Call
    /// this behind a loading screen, so that no player has to wait for that during the war.</summary>
    public void rehearseSave()
    {
        foreach (var _ in filesOfGame()) { }
    }

    IEnumerable<(string name, Dictionary<string, object?> content)> filesOfGame()
    {
        yield return (
            PathGameData.regionsDataFilename,
            new() { ["regions"] = regions.toDictionary()["regions"], ["connections"] = regionsConnections.toDictionary()["connections"] }
        );
        yield return (PathGameData.scenarioDataFileName, current!.toDictionary());
        yield return (PathGameData.nationsDataFileName, nationSides.toDictionary());
        yield return (PathGameData.playersDataFileName, players.toDictionary());
        yield return (PathGameData.unitsDataFileName, units.toDictionary());
        yield return (PathGameData.structuresDataFilename, structures.toDictionary());
        yield return (PathGameData.theatersDataFileName, []);
        yield return (PathGameData.cardsDataFileName, cards.toDictionary());
        yield return (PathGameData.terrainsDataFileName, terrains.toDictionary());
        yield return (PathGameData.phasesDataFileName, phases.toDictionary());
        if (statistics.toDictionary() is { } stats)
            yield return (PathGameData.statisticsDataFileName, stats);
    }

    // Whether the folder belongs to a scenario, where a war must never be saved. This can happen in a match by e-mail: until it has a
    // folder of its own, it uses that of its scenario.
    bool isScenarioFolder(string folder) =>
        SystemUtil.isSameOrInside(folder, current!.scenarioDirPath)
        || SystemUtil.isSameOrInside(folder, PathGameData.pathToDefaultScenarios)
        || SystemUtil.isSameOrInside(folder, PathGameData.pathToDownloadedScenarios);
}
