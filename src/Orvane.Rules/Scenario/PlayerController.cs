namespace Orvane.Rules;

/// <summary>The players of a war, and whose turn it is. They take their turns in the scenario's order of
/// sides, not in the order of this list.</summary>
public class PlayerController() : ModelRegistry<QV_Player>("players")
{
    public QV_Player? current { get; set; }

    public List<QV_Player> players => [.. this];
    public QV_Player? first => this[0];

    public override void reset()
    {
        base.reset();
        current = null;
    }

    public void addPlayer(QV_Player player) => register(player);

    public void initAI()
    {
        foreach (var player in this)
            player.initAI();
    }

    public void setPlayersHuman()
    {
        foreach (var player in this)
            player.playerType = PlayerType.Human;
    }

    public QV_Player? with(QV_Nation? nation)
    {
        if (nation == null)
            return null;
        foreach (var player in this)
            if (player.owns(nation))
                return player;
        return null;
    }

    public QV_Player? with(QV_NationSide? side)
    {
        if (side == null)
            return null;
        foreach (var player in this)
            if (player.nationSide == side)
                return player;
        return null;
    }

    public QV_Player? with(string name) => this.FirstOrDefault(player => player.name == name);

    public QV_Player? playerForNation(QV_Nation? nation) => with(nation);

    public QV_Player? firstPlayerWithTypeDifferentOf(PlayerType type) => this.FirstOrDefault(player => player.playerType != type);

    public int winnersCount => this.Count(player => player.hasWon);
    public int loosersCount => this.Count(player => player.hasLost);
    public int nbComputerPlayers => this.Count(player => player.isComputer);

    public QV_Player[] playersAlive => [.. this.Where(player => !player.eliminated && player.playerType != PlayerType.Disabled)];
    public QV_Player[] loosers => [.. this.Where(player => player.hasLost)];
    public QV_Player[] winners => [.. this.Where(player => player.hasWon)];
    public QV_Player[] notLoosingPlayers => [.. this.Where(player => !player.hasLost && !player.neutral)];
    public QV_Player[] nonDisabledPlayerList => [.. this.Where(player => player.playerType != PlayerType.Disabled)];

    public QV_Player[] playerSortedByHigherScore(bool withDisabled) => sortedByScore(withDisabled ? this : nonDisabledPlayerList);

    static QV_Player[] sortedByScore(IEnumerable<QV_Player> players) => [.. players.OrderByDescending(player => player.victoryPoints)];

    public void resetPlayersWinState()
    {
        foreach (var player in this)
            player.resetWinState();
    }

    /// <summary>Pays the gold that regions and structures bring or cost, summed for each side. True when a treasury has changed.</summary>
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
            if (amount == 0 || with(change.side) is not { } player)
                continue;
            pay(player, amount);
            hasChanged = true;
        }
        return hasChanged;
    }

    public void gameStartedEvent()
    {
        foreach (var player in this)
            player.wakeAI();
    }

    public void gameEndedEvent()
    {
        foreach (var player in this)
            player.aiMind?.reset();
    }

    public void gameSceneLoadedEvent() { }

    protected override QV_Player create(Guid id, Dictionary<string, object?> entry) => new(id);

    public override Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> record = [];
        if (current != null)
            record["current"] = current.id.ToString();
        foreach (var (key, players) in base.toDictionary())
            record[key] = players;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (!base.fromDictionary(dictionary))
            return false;
        if (ParserUtil.has(dictionary, "current"))
            current = this[ParserUtil.getGuidFromDict(dictionary, "current", Guid.Empty)];
        current ??= first;
        return true;
    }

    public override void updateIdModels(ScenarioController sc)
    {
        foreach (var player in this)
            player.nationSide = sc.nationSides.registered(player.nationSide);
    }
}
