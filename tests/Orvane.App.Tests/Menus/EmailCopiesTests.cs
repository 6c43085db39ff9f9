using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Tests which of the saves on one device a match by e-mail continues from.</summary>
[Collection("program")]
public sealed class EmailCopiesTests : IDisposable
{
    DateTime lastHere;
    readonly string folder = Directory.CreateTempSubdirectory("orvane").FullName;

    public void Dispose()
    {
        Rules.Clock.runAgain();
        GM.seat(null);
        Directory.Delete(folder, recursive: true);
    }

    /// <param name="seats">The players of Velmar, Sorrin and Dask, which the computer plays. An exclamation mark means
    /// that the side has just lost the war.</param>
    /// <param name="copies">The saves, each with its name, the side whose turn it is, the number of the turn, the phase, and the day by the
    /// clock of the device that wrote it. The last one is written first, and the match must continue from the first.</param>
    [Theory]
    [InlineData( // The player begins his turn again, after he has kept the computer's turn under a name.
        "ann ben ben",
        "Autosave Sorrin 3 LandMovement 11",
        "kept Dask 3 BeginTurn 10",
        "arrived Sorrin 3 BeginTurn 30"
    )]
    [InlineData( // The clock was set back.
        "ann ben ben",
        "Autosave Sorrin 3 NavalMovement 5",
        "kept Sorrin 3 LandMovement 12",
        "AutosaveTurnStart Sorrin 3 BeginTurn 12",
        "arrived Sorrin 3 BeginTurn 10"
    )]
    [InlineData( // The player has continued on his other device, and copied the save from there.
        "ann ben ben",
        "moved Sorrin 3 NavalMovement 12",
        "Autosave Sorrin 3 LandMovement 11",
        "arrived Sorrin 3 BeginTurn 10"
    )]
    [InlineData( // The newest autosave is lost.
        "ann ben ben",
        "AutosavePrevPhase Sorrin 3 LandMovement 12",
        "AutosaveTurnStart Sorrin 3 BeginTurn 11",
        "arrived Sorrin 3 BeginTurn 30"
    )]
    [InlineData( // The next turn arrived from a device whose clock is slow.
        "ann ben ben",
        "next Sorrin 4 BeginTurn 1",
        "Autosave Dask 3 BeginTurn 12",
        "kept Sorrin 3 LandMovement 11",
        "arrived Sorrin 3 BeginTurn 10"
    )]
    [InlineData( // The player has kept what he had played, and then looked at an older turn.
        "ann ben ben",
        "kept Sorrin 3 LandMovement 12",
        "Autosave Sorrin 2 BeginTurn 13",
        "arrived Sorrin 3 BeginTurn 10",
        "old Sorrin 2 BeginTurn 5"
    )]
    [InlineData( // Ben's first side has lost, and he plays on with his second. He sent his last turn from another device.
        "ben! ben ann",
        "next Sorrin 3 BeginTurn 10",
        "Autosave Sorrin 2 LandMovement 20",
        "old Velmar 2 BeginTurn 5"
    )]
    [InlineData( // Ann's side has lost, and the others play on without her.
        "ann! ben ben",
        "told Sorrin 3 BeginTurn 10",
        "Autosave Velmar 2 LandMovement 20",
        "old Velmar 2 BeginTurn 5"
    )]
    public void A_match_continues_from_the_save_that_was_played_last(string seats, params string[] copies)
    {
        var sc = begin(seats.Split(' '));
        List<SavedGame> found = [.. copies.Reverse().Select(copy => write(sc, copy.Split(' ')))];
        Assert.Equal(copies[0].Split(' ')[0], new EmailMatch(sc.current!.match, found, isNew: false).latest.name);
    }

    /// <summary>The player has sent a turn, then loaded it again and played on. That must not be lost, although the match waits for the other
    /// player.</summary>
    [Fact]
    public void Autosaves_from_after_a_turn_was_sent_stay_in_the_list()
    {
        var sc = begin(["ann", "ben", "ben"]);
        SavedGame save(string copy) => write(sc, copy.Split(' '));
        var before = save("AutosaveTurnStart Velmar 2 BeginTurn 10");
        var sent = save("kept Sorrin 2 BeginTurn 11");
        File.WriteAllText(TurnOutbox.archiveOf(sent.folder), "");
        var after = save("Autosave Velmar 2 LandMovement 12");
        Assert.Equal([sent, after], new EmailMatch(sc.current!.match, [before, sent, after], isNew: false).saves);
    }

    static ScenarioController begin(string[] seats)
    {
        var sc = new ScenarioController();
        GM.seat(sc);
        Assert.True(sc.loadNewScenario(Path.Combine(PathGameData.pathToDefaultScenarios, "MarrowLine")));
        Assert.True(sc.loadNewPlayersSides(createPlayer: true));
        sc.initCurrentPlayer();
        Assert.True(sc.launchNewGame(11));
        sc.current!.match = new() { name = "Slow post", type = Rules.MatchType.Email };
        foreach (var (player, seat) in sc.playersInOrder.Zip(seats))
        {
            player.matchIdentifier = seat.TrimEnd('!');
            player.playerType = player.name == "Dask" ? PlayerType.Computer : PlayerType.Human;
            player.eliminated = player.hasJustLost = seat.EndsWith('!');
        }
        return sc;
    }

    SavedGame write(ScenarioController sc, string[] copy)
    {
        sc.players.current = sc.players.with(copy[1])!;
        sc.current!.currentTurn = int.Parse(copy[2]);
        sc.phases.pCurrentOrderIndex = sc.phases.orderIndexOf(Enum.Parse<GamePhaseType>(copy[3]));
        sc.phases.currentPhaseType = GamePhaseType.None;
        Rules.Clock.now = new(1812, 12, int.Parse(copy[4]));
        // Each save of a match gets a later date than the last save that the device knows, even if its clock was set back. Another device
        // does not know the last save that was made here.
        bool isMadeHere = copy[0] == "kept" || PathGameData.isAutosave(copy[0]);
        sc.current.lastDatePlayed = isMadeHere ? lastHere : default;
        string place = Path.Combine(folder, copy[0]);
        sc.prepareSave(place)();
        if (isMadeHere)
            lastHere = sc.current.lastDatePlayed;
        // The dates of files must not matter, because files are copied, unpacked and brought back from elsewhere.
        Directory.SetLastWriteTimeUtc(place, DateTime.UnixEpoch.AddDays(-int.Parse(copy[4])));
        return SavedGame.read(place)!;
    }
}
