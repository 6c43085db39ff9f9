namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>A war without a map, as the current game of this test. Each name stands for a side with one nation and one
    /// player. They play in the given order.</summary>
    public static ScenarioController war(params string[] sides) => war(null, sides);

    public static ScenarioController war(Table? table, params string[] sides)
    {
        var sc = new ScenarioController(table);
        GM.seat(sc);
        sc.current = new QV_ScenarioModel("War") { lastTurn = 10 };
        foreach (string name in sides)
        {
            var side = new QV_NationSide { name = name };
            side.addNation(new QV_Nation { name = name });
            side.mainNation = side[0];
            sc.nationSides.addNationSide(side);
            sc.players.addPlayer(new QV_Player { nationSide = side });
            sc.current.sideOrder.Add(side.id);
        }
        sc.players.current = sc.players.first;
        return sc;
    }

    /// <summary>A new war in an installed scenario.</summary>
    public static ScenarioController newGame(int seed = 11, Table? table = null, string scenario = "Tutorial")
    {
        var sc = new ScenarioController(table);
        GM.seat(sc);
        Assert.True(sc.loadNewScenario(PathGameData.pathToScenario(scenario)));
        Assert.True(sc.loadNewPlayersSides(createPlayer: true));
        sc.initCurrentPlayer();
        Assert.True(sc.launchNewGame(seed));
        return sc;
    }

    public static ScenarioController savedGame(string folder, Table? table = null)
    {
        var sc = new ScenarioController(table);
        GM.seat(sc);
        sc.launchSavedGame(folder);
        return sc;
    }
}
