using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>A war of Red against Blue for the benchmarks, still without a map or units. It is Red's turn.</summary>
static class TwoSides
{
    public static ScenarioController begin(Func<ScenarioController, QV_Player, ICommander> seats)
    {
        ScenarioController? sc = null;
        sc = new ScenarioController(new Table(new EmptyHall(), player => seats(sc!, player)));
        GM.seat(sc);
        sc.current = new QV_ScenarioModel("Benchmark")
        {
            firstTurn = 1,
            lastTurn = 99,
            currentTurn = 1,
        };
        SystemUtil.initRNG(1);
        foreach (string name in new[] { "Red", "Blue" })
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
}
