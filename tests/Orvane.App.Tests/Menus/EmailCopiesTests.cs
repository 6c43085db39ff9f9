using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Which of the copies at one device a match by e-mail goes on with.</summary>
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

    /// <param name="seats">Who plays Velmar, Sorrin, and Dask, a computer's. Marked, the side has just lost the war.</param>
    /// <param name="copies">Each with its name, whose turn it is, the phase, and the day on which the device that wrote it believed to
    /// be. The last is written first, and the first is the one to go on with.</param>
    [Theory]
    [InlineData( // A turn is begun anew after the computer's was kept under a name.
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
    [InlineData( // He has played on at his other device, and brought what he saved there.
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
    [InlineData( // The next turn has come from a clock that is slow.
        "ann ben ben",
        "next Sorrin 4 BeginTurn 1",
        "Autosave Dask 3 BeginTurn 12",
        "kept Sorrin 3 LandMovement 11",
        "arrived Sorrin 3 BeginTurn 10"
    )]
    [InlineData( // He has looked at an older turn, and kept what he had played.
        "ann ben ben",
        "kept Sorrin 3 LandMovement 12",
        "Autosave Sorrin 2 BeginTurn 13",
        "arrived Sorrin 3 BeginTurn 10",
        "old Sorrin 2 BeginTurn 5"
    )]
    [InlineData( // He plays on with his second side. The last turn he has sent from another device.
        "ben! ben ann",
        "next Sorrin 3 BeginTurn 10",
        "Autosave Sorrin 2 LandMovement 20",
        "old Velmar 2 BeginTurn 5"
    )]
    [InlineData( // She is out, and the others play on without her.
        "ann! ben ben",
        "told Sorrin 3 BeginTurn 10",
        "Autosave Velmar 2 LandMovement 20",
        "old Velmar 2 BeginTurn 5"
    )]
    public void A_match_goes_on_with_what_was_played_last(string seats, params string[] copies)
    {
        var sc = begin(seats.Split(' '));
        List<SavedGame> found = [.. copies.Reverse().Select(copy => write(sc, copy.Split(' ')))];
        Assert.Equal(copies[0].Split(' ')[0], new EmailMatch(sc.current!.match, found, isNew: false).latest.name);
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
        // Another device knows nothing of what was saved here.
        bool isMadeHere = copy[0] == "kept" || PathGameData.isAutosave(copy[0]);
        sc.current.lastDatePlayed = isMadeHere ? lastHere : default;
        string place = Path.Combine(folder, copy[0]);
        sc.prepareSave(place)();
        if (isMadeHere)
            lastHere = sc.current.lastDatePlayed;
        // Files are copied, unpacked and brought back from elsewhere.
        Directory.SetLastWriteTimeUtc(place, DateTime.UnixEpoch.AddDays(-int.Parse(copy[4])));
        return SavedGame.read(place)!;
    }
}
