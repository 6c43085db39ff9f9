namespace Orvane.Rules;

// A person plans alone. Computers see the same prey on the same day, as if they had agreed on it.
public partial class AI_Tactic
{
    const int pointsNobodyOverlooks = 14;

    /// <summary>As long as a person has farther to go than everybody else, the computers march into his land in turn, one a day. Novices
    /// leave him a day for himself in between.</summary>
    void takeTurnsAgainstPerson()
    {
        var rivals = GM.sc.players.Where(isInTheWar).ToList();
        var computers = rivals.FindAll(player => player.isComputer);
        if (rivals.MaxBy(pointsMissing) is not { isHuman: true } last || computers.Count < 2)
            return;
        int days = computers.Count * (GM.sc.aiLevel(mind.player) == DifficultyLevelType.Novice ? 2 : 1);
        if ((GM.sc.currentTurn - 1 + computers.IndexOf(mind.player!)) % days == 0)
            return;
        foreach (var region in GM.regions.regions)
            if (region.domain == DomainType.Land && region.nationSide == last.nationSide && region != side.mainNation?.capital)
                landToLeaveInPeace.Add(region);
    }

    /// <summary>Whether a person is ahead of everybody and lacks only a few points.</summary>
    public static bool isPersonNearVictory =>
        GM.sc.players.Where(isInTheWar).MinBy(pointsMissing) is { isHuman: true } first && pointsMissing(first) <= pointsNobodyOverlooks;

    static bool isInTheWar(QV_Player player) =>
        player is { neutral: false, hasLost: false, nationSide: not null, playerType: not PlayerType.Disabled };

    static int pointsMissing(QV_Player player) => player.nationSide!.winningScore - player.victoryPoints;
}
