namespace Orvane.App;

/// <summary>The player's choices for a new war.</summary>
sealed record NewWar(string scenario)
{
    /// <summary>The players of all sides. If empty, one person plays the first side that people may play, and the computer all
    /// others.</summary>
    public IReadOnlyList<QV_Player> players { get; init; } = [];

    /// <summary>The match by e-mail to which the war belongs. Null for all other wars.</summary>
    public QV_Match? match { get; init; }

    /// <summary>Loads the scenario, and sets who plays each side. Returns false when that is not possible.</summary>
    public bool prepare(ScenarioController sc)
    {
        string folder = PathGameData.pathToScenario(scenario);
        if (folder == "" || !sc.loadNewScenario(folder))
            return false;
        sc.updateLocalization();
        if (!sc.loadNewPlayersSides(createPlayer: true))
            return false;
        // An update may have changed the sides of the scenario since the player has chosen one. If that side no longer exists, the war must
        // not begin.
        if (players.Count > 0 && !players.Select(sideOf).ToHashSet().SetEquals(sc.playersInOrder.Select(sideOf)))
            return false;
        sc.initCurrentPlayer();
        var person = players.Count == 0 ? sc.firstForPeople : null;
        foreach (var player in sc.players)
            if (players.FirstOrDefault(one => one.nationSide?.id == player.nationSide?.id) is { } seat)
                (player.playerType, player.matchIdentifier) = (seat.playerType, seat.matchIdentifier);
            else
                player.playerType = player == person ? PlayerType.Human : PlayerType.Computer;
        if (match != null)
            sc.current!.match = match;
        return true;
    }

    static Guid? sideOf(QV_Player player) => player.nationSide?.id;
}
