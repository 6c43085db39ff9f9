namespace Orvane.Rules;

public partial class ScenarioController
{
    /// <summary>Writes the game into the base folder, whole or not at all. What goes wrong is raised and names the file: nobody may
    /// take a lost save for a good one.</summary>
    /// <param name="force">Whether a game that is there already may be replaced.</param>
    public void save(bool force)
    {
        string folder = scenarioBaseDirPath;
        if (!force && GameFolder.allFiles.Any(file => File.Exists(Path.Combine(folder, file))))
            throw new FileExistsException("File already exists : " + folder);
        prepareSave(folder)();
    }

    /// <summary>What comes back puts the game into words and writes them, on any thread, as long as
    /// the war stands still. The folder may be any: that of the war itself stays as it is.</summary>
    public Action prepareSave(string folder)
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

        // Everything is put into words before the first byte is written.
        return () => GameFolder.write(folder, [.. filesOfGame()]);
    }

    /// <summary>Of its copies a match by e-mail goes on with the one saved last, also when the clock was
    /// set back meanwhile. Files keep whole seconds.</summary>
    DateTime dateOfSave()
    {
        var (now, last) = (Clock.now, current!.lastDatePlayed);
        return current.match.type != MatchType.Email || now - last >= oneSecond || DateTime.MaxValue - last < oneSecond
            ? now
            : last + oneSecond;
    }

    static readonly TimeSpan oneSecond = TimeSpan.FromSeconds(1);

    /// <summary>The first time takes long, as everything is compiled for it: behind a loading screen nobody feels that.</summary>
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

    // An e-mail match without a folder leaves the base folder where the game came from. A scenario is never written to.
    bool isScenarioFolder(string folder) =>
        SystemUtil.isSameOrInside(folder, current!.scenarioDirPath)
        || SystemUtil.isSameOrInside(folder, PathGameData.pathToDefaultScenarios)
        || SystemUtil.isSameOrInside(folder, PathGameData.pathToDownloadedScenarios);
}
