namespace Orvane.Rules;

/// <summary>
/// The players of a game and whose turn it is. The order in which they take their turns is the scenario's order of sides,
/// not the order here.
/// </summary>
public partial class PlayerController() : ModelRegistry<QV_Player>("players")
{
    public PlayerController(uint nbPlayer) : this() => initWithNbPlayer(nbPlayer);

    public QV_Player? current { get; set; }

    public List<QV_Player> players => [.. this];
    public QV_Player? playerAtIndex(int index) => this[index];
    public QV_Player? first => this[0];
    public QV_Player? last => this[count - 1];
    public bool currentIsFirst => current is not null && current.Equals(first);
    public bool currentIsLast => current is not null && current.Equals(last);
    public int indexOf(QV_Player? player) => players.FindIndex(one => ReferenceEquals(one, player));

    public override void reset()
    {
        base.reset();
        current = null;
    }

    public void initWithNbPlayer(uint playerCount)
    {
        reset();
        for (uint i = 0; i < playerCount; i++) addPlayer(new QV_Player());
    }

    public void addPlayer(QV_Player player) => register(player);

    public void initAI()
    {
        foreach (var player in this) player.initAI();
    }

    public void setPlayersHuman()
    {
        foreach (var player in this) player.playerType = PlayerType.Human;
    }

    public QV_Player? with(QV_Nation? nation)
    {
        if (nation is null) return null;
        foreach (var player in this)
            if (player.owns(nation)) return player;
        return null;
    }

    public QV_Player? with(QV_NationSide? side)
    {
        if (side is null) return null;
        foreach (var player in this)
            if (player.nationSide == side) return player;
        return null;
    }

    public QV_Player? with(string name) => this.FirstOrDefault(player => player.name == name);
    public QV_Player? playerForNation(QV_Nation? nation) => with(nation);

    public QV_Player? firstPlayerOfType(PlayerType type) => this.FirstOrDefault(player => player.playerType == type);
    public QV_Player? lastPlayerOfType(PlayerType type) => this.LastOrDefault(player => player.playerType == type);
    public QV_Player? firstPlayerWithTypeDifferentOf(PlayerType type) => this.FirstOrDefault(player => player.playerType != type);
    public QV_Player? lastPlayerWithTypeDifferentOf(PlayerType type) => this.LastOrDefault(player => player.playerType != type);

    public int notNeutralCount => this.Count(player => !player.neutral);
    public int winnersCount => this.Count(player => player.hasWon);
    public int loosersCount => this.Count(player => player.hasLost);
    public int alivePlayerCount => this.Count(player => !player.eliminated);
    public int notLoosingPlayersCount => notLoosingPlayers.Length;
    public int nbHumanPlayers => this.Count(player => player.isHuman);
    public int nbComputerPlayers => this.Count(player => player.isComputer);
    public int nbMajorPlayers => nbHumanPlayers + nbComputerPlayers;
    public int nbMinorPlayers => count - nbMajorPlayers;

    public QV_Player[] eliminatedPlayerList => [.. this.Where(player => player.eliminated)];
    public QV_Player[] playersAlive => [.. this.Where(player => !player.eliminated && player.playerType != PlayerType.Disabled)];
    public QV_Player[] loosers => [.. this.Where(player => player.hasLost)];
    public QV_Player[] winners => [.. this.Where(player => player.hasWon)];
    public QV_Player[] notLoosingPlayers => [.. this.Where(player => !player.hasLost && !player.neutral)];
    public QV_Player[] nonActivePlayerList => [.. this.Where(player => player.eliminated || player.playerType == PlayerType.Disabled)];
    public QV_Player[] nonDisabledPlayerList => [.. this.Where(player => player.playerType != PlayerType.Disabled)];
    public QV_Player[] disabledPlayerList => [.. this.Where(player => player.playerType == PlayerType.Disabled)];
    public QV_Player[] humanPlayerList => [.. this.Where(player => player.isHuman)];

    public bool hasFOWPlayer => this.Any(player => player.hasFOW);

    /// <summary>Nobody at this device plays in the fog of war.</summary>
    public bool noLocalFOWPlayer => !this.Any(player => player.hasFOW && GM.sc.isLocalHuman(player));

    public QV_Player[] playerSortedByHigherScore(bool withDisabled) => sortedByScore(withDisabled ? this : nonDisabledPlayerList);
    public QV_Player[] alivePlayersSortedByHigherScore() => sortedByScore(playersAlive);
    static QV_Player[] sortedByScore(IEnumerable<QV_Player> players) => [.. players.OrderByDescending(player => player.victoryPoints)];

    public void eliminatePlayer(QV_Player? player) => player?.eliminate();
    public void setPlayerLost(QV_Player? player) => player?.setLost();
    public void setPlayerWon(QV_Player? player) => player?.setWon();

    public void setPlayersWon(IEnumerable<QV_Player>? players)
    {
        foreach (var player in players ?? []) player.setWon();
    }

    public void setPlayersLost(IEnumerable<QV_Player>? players)
    {
        foreach (var player in players ?? []) player.setLost();
    }

    public void resetPlayersWinState()
    {
        foreach (var player in this) player.resetWinState();
    }

    public void resetPlayersStatus()
    {
        foreach (var player in this) player.reset();
    }

    public void resetPlayersScore()
    {
        foreach (var player in this) player.victoryPoints = 0;
    }

    /// <summary>Pays the gold that regions and structures bring or cost, summed by side. True when a treasury changed.</summary>
    public bool updateTreasury(List<SideResourcesTension>? srtChanges) =>
        payEach(srtChanges, change => change.goldChange, (player, gold) => player.addTreasury(gold));

    public bool updateVPs(List<SideResourcesTension>? srtChanges) =>
        payEach(srtChanges, change => change.vpChange, (player, points) => player.addVictoryPoints(points));

    bool payEach(List<SideResourcesTension>? changes, Func<SideResourcesTension, int> amountOf, Action<QV_Player, int> pay)
    {
        bool hasChanged = false;
        foreach (var change in SideResourcesTension.sumBySide(changes) ?? [])
        {
            int amount = amountOf(change);
            if (amount == 0 || with(change.side) is not { } player) continue;
            pay(player, amount);
            hasChanged = true;
        }
        return hasChanged;
    }

    public void gameStartedEvent()
    {
        foreach (var player in this)
            if (player is { aiMind: { } mind, nationSide: { } side }) mind.load(side);
    }

    public void gameEndedEvent()
    {
        foreach (var player in this) player.aiMind?.reset();
    }

    public void gameSceneLoadedEvent() { }

    protected override QV_Player create(Guid id, Dictionary<string, object?> entry) => new(id);

    public override Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> record = [];
        if (current is not null) record["current"] = current.id.ToString();
        foreach (var (key, players) in base.toDictionary()) record[key] = players;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (!base.fromDictionary(dictionary)) return false;
        if (dictionary!.ContainsKey("current")) current = this[ParserUtil.getGuidFromDict(dictionary, "current", Guid.Empty)];
        current ??= first;
        return true;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        foreach (var player in this)
            if (player.nationSide is { } side) player.nationSide = sc.nationSides[side.id];
    }
}
