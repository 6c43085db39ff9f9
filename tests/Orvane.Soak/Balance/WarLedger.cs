using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Records the victory points of a war turn by turn, so that the war can be judged again under other points. The record cannot
/// show that computer players choose their moves by the points. So play new wars to test the points that are found here.</summary>
sealed class WarLedger(Trial trial, int[] starts, int[] goals, int hero, int rival)
{
    public const int nobody = -1;

    sealed record Turn(int[] points, bool[] hasLost, int[,] landWon);

    readonly List<Turn> turns = [];
    bool isDecidedByPoints;
    int winner = nobody;

    public Trial trial { get; } = trial;
    public LandGroups land { get; private set; } = null!;

    /// <summary>The points at the start and the values of land with which the war was played, and the goals that would have ended
    /// it.</summary>
    public PointsPlan played { get; private set; } = null!;

    public void beginTurn(ScenarioController sc)
    {
        if (land != null)
        {
            note(sc, [.. sc.players.Select(player => player.hasLost)]);
            return;
        }
        land = new(sc);
        played = new(starts, goals, [.. land.worth], sc.current!.nextTurnToWinByPoints(sc.players[0]!.nationSide!) ?? 1);
    }

    void note(ScenarioController sc, bool[] hasLost) =>
        turns.Add(new([.. sc.players.Select(player => player.victoryPoints)], hasLost, land.wonSinceTheStart(sc)));

    public void end(ScenarioController sc)
    {
        // Only a side that met a condition for defeat has lost. A side that merely had fewer points might win under other points.
        var defeats = sc.current!.loosingConditions ?? [];
        note(sc, [.. sc.players.Select(player => defeats.Exists(met => met.side == player.nationSide))]);
        isDecidedByPoints = sc.current.winningConditions?.FirstOrDefault() is HighestVPVictoryCondition;
        winner = sc.players.winners is [var only] ? sc.players.ToList().IndexOf(only) : nobody;
    }

    /// <summary>Returns the side that would have won under this plan, and after how many turns. `heroIsAhead` says whether the better of
    /// two computer players, or the human player, would have been ahead.</summary>
    public (int winner, bool heroIsAhead, int turns) judge(PointsPlan plan)
    {
        for (int at = 0; ; at++)
        {
            var (turn, isLast) = (turns[at], at == turns.Count - 1);
            int[] points = [.. turn.points.Select((had, side) => had + plan.gain(played, side, turn.landWon))];
            int first =
                isLast && !isDecidedByPoints
                    ? winner
                    : best(turn, points, side => isLast || at + 1 >= plan.firstTurn && points[side] >= plan.goals[side]);
            if (first != nobody || isLast)
                return (first, first == hero && hero != nobody || rival != nobody && isAhead(first, points), at + 1);
        }
    }

    bool isAhead(int first, int[] points) => first != rival && points[hero] > points[rival];

    /// <summary>The side with the most points, or `nobody` if two have the same.</summary>
    static int best(Turn turn, int[] points, Func<int, bool> hasArrived)
    {
        int[] able = [.. Enumerable.Range(0, points.Length).Where(side => !turn.hasLost[side] && hasArrived(side))];
        int most = able.Select(side => points[side]).DefaultIfEmpty().Max();
        return able.Where(side => points[side] == most).ToArray() is [var only] ? only : nobody;
    }
}
