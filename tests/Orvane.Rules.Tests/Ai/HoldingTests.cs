namespace Orvane.Rules.Tests;

/// <summary>Red wants its home more than anything else, and the hill beyond it a little.</summary>
public class HoldingTests
{
    static QV_Unit[] soldiers(int count, QV_Nation? nation) =>
        [.. Enumerable.Range(0, count).Select(i => Some.unit($"soldier {i}", nation))];

    [Theory]
    [InlineData(8, 0, 4)]
    [InlineData(7, 0, 0)]
    [InlineData(12, 6, 6)]
    [InlineData(12, 20, 0)]
    public void Who_is_not_needed_where_he_stands_marches_on(int army, int enemies, int marching)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Border", "Home", "Hill");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (blue, red, red);
        if (enemies > 0)
            Some.army(sc, road[0], soldiers(enemies, blue[0]));
        Some.army(sc, road[1], soldiers(army, red[0]));
        var mind = sc.awake();
        var wishes = new AI_Profile();
        (wishes.regionInterestPoints[road[1].id], wishes.regionInterestPoints[road[2].id]) = (9, 5);
        mind.behaviour.applyAIProfileTo(wishes, null);
        mind.update();

        var orders = sc.moveOrders.orders(GamePhaseType.LandMovement) ?? [];
        Assert.Equal(marching, orders.Where(order => order.objective == road[2]).Sum(order => order.stack!.count));
    }

    [Theory]
    [InlineData(6, 4, false)]
    [InlineData(9, 4, true)]
    public void Where_an_attack_was_lost_the_next_one_is_sure_of_victory(int army, int enemies, bool dares)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Home", "Field");
        (road[0].nationSide, road[1].nationSide) = (red, blue);
        var attackers = Some.army(sc, road[0], soldiers(army, red[0]));
        Some.army(sc, road[1], soldiers(enemies, blue[0]));
        sc.current!.currentTurn = 2;
        var mind = sc.awake();
        var daring = new AI_Profile();
        daring.aiRole.engageBattleMinPowerRatio = 1;
        mind.update();
        Assert.True(mind.tactic.isBattleBalanceOfPowerValid(daring, attackers, road[1]));

        StatisticBattle defeat = new()
        {
            region = road[1],
            attacker = red,
            defender = blue,
            winner = BattleRole.Defender,
            domain = DomainType.Land,
        };
        sc.statistics.addStatisticBattle(1, sc.players[0], defeat);
        mind.update();
        Assert.Equal(dares, mind.tactic.isBattleBalanceOfPowerValid(daring, attackers, road[1]));
    }
}
