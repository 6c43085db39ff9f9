namespace Orvane.Rules;

// A person plans alone. Computers see the same prey on the same day, as if they had agreed on it.
public partial class AI_Tactic
{
    const int pointsNobodyOverlooks = 14;

    /// <summary>It is for another computer to march there today.</summary>
    readonly HashSet<QV_Region> landOfAnotherDay = [];

    /// <summary>As long as a person has farther to go than everybody else, the computers march into his land in turn, one a day. Novices
    /// leave him two days for himself in between. Nobody waits who could win the war today, or while the person threatens his capital or
    /// besieges his fortress.</summary>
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

    /// <summary>Whether a person is ahead of everybody and lacks only a few points.</summary>
    public static bool isPersonNearVictory =>
        GM.sc.players.Where(isInTheWar).MinBy(pointsMissing) is { isHuman: true } first && pointsMissing(first) <= pointsNobodyOverlooks;

    static bool isInTheWar(QV_Player player) =>
        player is { neutral: false, hasLost: false, nationSide: not null, playerType: not PlayerType.Disabled };

    static int pointsMissing(QV_Player player) => player.nationSide!.winningScore - player.victoryPoints;
}
