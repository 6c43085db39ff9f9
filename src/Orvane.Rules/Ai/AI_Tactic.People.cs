namespace Orvane.Rules;

// Prevents several computer players from attacking a human player in the same turn. They would often do so, because they
// notice the same weak regions at the same time.
public partial class AI_Tactic
{
    const int pointsNobodyOverlooks = 14;

    /// <summary>Regions of a human player that this side must not attack now, because another computer player may do so this
    /// turn.</summary>
    readonly HashSet<QV_Region> landOfAnotherDay = [];

    /// <summary>If a human player is the farthest from victory, only one computer player may attack this player's land each turn, and the
    /// computer players take turns. At Novice level, two turns without any attack follow each time. A computer player does not wait if it
    /// could win the war this turn. It may always attack its own lost capital, the regions next to its capital, and regions with one of its
    /// fortresses.</summary>
    void takeTurnsAgainstPerson()
    {
        landOfAnotherDay.Clear();
        var rivals = GM.sc.players.Where(isInTheWar).ToList();
        var computers = rivals.FindAll(player => player.isComputer);
        if (rivals.MaxBy(pointsMissing) is not { isHuman: true } last || computers.Count < 2)
            return;
        int daysEach = GM.sc.aiLevel(mind.player) == DifficultyLevelType.Novice ? 3 : 1;
        if ((GM.sc.currentTurn - 1 + computers.IndexOf(mind.player!) * daysEach) % (computers.Count * daysEach) == 0)
            return;
        landOfAnotherDay.UnionWith(
            GM.regions.regions.Where(region =>
                region.domain == DomainType.Land && region.nationSide == last.nationSide && !isAtOurDoor(region)
            )
        );
    }

    bool isAtOurDoor(QV_Region region) =>
        side.mainNation?.capital is { } capital && (region == capital || region.neighbours.Contains(capital))
        || region.structure is { isFortification: true } fortress && side.contains(fortress.nation);

    /// <summary>Whether a human player is the closest to victory and lacks only a few points.</summary>
    public static bool isPersonNearVictory =>
        GM.sc.players.Where(isInTheWar).MinBy(pointsMissing) is { isHuman: true } first && pointsMissing(first) <= pointsNobodyOverlooks;

    static bool isInTheWar(QV_Player player) =>
        player is { neutral: false, hasLost: false, nationSide: not null, playerType: not PlayerType.Disabled };

    static int pointsMissing(QV_Player player) => player.nationSide!.winningScore - player.victoryPoints;
}
