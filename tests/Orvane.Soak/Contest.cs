using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Lets two ways of playing compete in many wars. Every pair of sides occurs in turn, and each way of playing gets each side of
/// the pair. Any other side plays at the usual level.</summary>
sealed class Contest(string name, DifficultyLevelType strong, DifficultyLevelType? weak)
{
    int wins,
        games,
        lead;

    public static Contest[] all =>
        [
            new("Expert beats Novice", DifficultyLevelType.Expert, DifficultyLevelType.Novice),
            new("Expert beats chance", DifficultyLevelType.Expert, null),
            new("Novice beats chance", DifficultyLevelType.Novice, null),
        ];

    /// <summary>Returns the two sides that compete in the war with this index. Every pair occurs in turn, in both orders.</summary>
    public static (int first, int second) pair(int index, int sides)
    {
        int first = index % sides;
        return (first, (first + 1 + index / sides % (sides - 1)) % sides);
    }

    public War war(string scenario, int seed, int index)
    {
        QV_Player? hero = null,
            rival = null;
        return new War(scenario, seed, (sc, player) => player.isHuman ? new RandomCommander(sc) : new ComputerCommander(sc, player))
        {
            prepare = sc =>
            {
                var (first, second) = pair(index, sc.players.count);
                (hero, rival) = (sc.players[first]!, sc.players[second]!);
                if (weak == null)
                    rival.playerType = PlayerType.Human;
                sc.levelOf = player =>
                    player == hero ? strong
                    : player == rival ? weak ?? DifficultyLevelType.Novice
                    : DifficultyLevelType.Voluntary;
            },
            finished = () => count(hero!, rival!),
        };
    }

    // If both or neither of them has won the war, the points decide.
    void count(QV_Player hero, QV_Player rival)
    {
        bool wins = hero.hasWon != rival.hasWon ? hero.hasWon : hero.victoryPoints > rival.victoryPoints;
        lock (this)
        {
            games++;
            lead += hero.victoryPoints - rival.victoryPoints;
            if (wins)
                this.wins++;
        }
    }

    public override string ToString() =>
        $"{name} in {100.0 * wins / Math.Max(1, games):0}% of {games} games, by {(double)lead / Math.Max(1, games):0.0} points on average";
}
