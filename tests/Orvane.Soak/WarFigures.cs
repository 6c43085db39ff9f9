using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Figures of a war: how often the lead changed, what the armies did with their orders, and
/// which cards were drawn and played.</summary>
sealed class WarFigures
{
    readonly Dictionary<QV_Region, QV_UnitStack> cutOff = [];
    QV_Player? leader;
    bool hasOrder,
        isOnStronger;

    /// <summary>How often another side had the most points at the end of a turn.</summary>
    public int leadChanges { get; private set; }

    /// <summary>How many orders on land and at sea moved no unit.</summary>
    public int ordersLost { get; private set; }

    /// <summary>How many armies without supply were still in the same place at the end of the turn, although
    /// there was supply in the next region.</summary>
    public int stayedCutOff { get; private set; }

    public int starved { get; private set; }
    public int attacks { get; private set; }

    /// <summary>The attacks on land that failed. `uphill` counts the attacks on a stronger enemy, and
    /// `uphillLost` those of them that failed.</summary>
    public int attacksLost { get; private set; }
    public int uphill { get; private set; }
    public int uphillLost { get; private set; }
    public Dictionary<string, (int ends, int lost)> capitals { get; } = [];
    public HashSet<string> drawn { get; } = [];
    public HashSet<string> played { get; } = [];

    public void look(ScenarioController sc, IReadOnlyList<GameEvent> happened)
    {
        foreach (var one in happened)
            look(sc, one);
        loseOrder();
    }

    void look(ScenarioController sc, GameEvent happened)
    {
        switch (happened)
        {
            case MoveOrdered ordered:
                loseOrder();
                hasOrder = ordered.order.stack?.mainMoveDomain != DomainType.Air;
                break;
            case StackMoved or StackJoined or StackLoaded or StackEnteredStructure:
                hasOrder = false;
                break;
            case CardsDrawn cards:
                drawn.UnionWith(cards.cards.Select(card => card.name));
                break;
            case CardPlayed card:
                played.Add(card.card.name);
                break;
            case BattleBegan began:
                attacks++;
                isOnStronger = isUphill(began.battle);
                break;
            case BattleEnded { battle.domain: DomainType.Land } ended:
                noteAttack(ended.result.winner == BattleRole.Attacker);
                break;
            case UnitKilled { cause: UnitDamageCause.LackOfSupply, unit.isSupply: false }:
                starved++;
                break;
            case PhaseEnded { phase: ZUN_PhaseSupply } supply:
                noteCutOff(sc, supply.player);
                break;
            case PhaseEnded { phase: ZUN_PhaseEndTurn } turn:
                endTurn(sc, turn.player);
                break;
        }
    }

    static bool isUphill(BattleController battle) =>
        battle.attacker.units.powerIndex(BattleRole.Attacker) < battle.defender.units.powerIndex(BattleRole.Defender);

    void noteAttack(bool isWon)
    {
        if (!isWon)
            attacksLost++;
        if (isOnStronger && !isWon)
            uphillLost++;
        if (isOnStronger)
            uphill++;
    }

    void loseOrder()
    {
        if (hasOrder)
            ordersLost++;
        hasOrder = false;
    }

    void noteCutOff(ScenarioController sc, QV_Player player)
    {
        cutOff.Clear();
        var side = player.nationSide!;
        foreach (var region in sc.regions.regions)
        {
            var army = region.unitsAllied(side, false).withMainMoveDomain(DomainType.Land).withSupplyStatus(false);
            army.removeAll(unit => !unit.canMove() || unit.moveRange(true) == 0);
            if (
                !army.isEmpty
                && !region.isInBattle
                && region.neighbours.Any(next => next.domain == DomainType.Land && next.isAllied(side) && next.isSupplied())
            )
                cutOff[region] = army;
        }
    }

    void endTurn(ScenarioController sc, QV_Player player)
    {
        stayedCutOff += cutOff.Count(camp => camp.Value.Any(unit => !unit.isDead && camp.Key.contains(unit, false, false)));
        cutOff.Clear();
        if (player.nationSide?.mainNation is { capital: { } capital } nation)
        {
            var (ends, lost) = capitals.GetValueOrDefault(nation.name);
            capitals[nation.name] = (ends + 1, lost + (capital.nationSide == player.nationSide ? 0 : 1));
        }
        int most = sc.players.Max(one => one.victoryPoints);
        if (leader?.victoryPoints == most)
            return;
        if (leader != null)
            leadChanges++;
        leader = sc.players.First(one => one.victoryPoints == most);
    }
}
