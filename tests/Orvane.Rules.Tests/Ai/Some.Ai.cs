namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>A war of Red against Blue, with computer players at their best level by default. Call
    /// `awake` only once the map is complete.</summary>
    public static ScenarioController computerWar(DifficultyLevelType level = DifficultyLevelType.Expert)
    {
        ScenarioController? sc = null;
        sc = war(new Table(new EmptyHall(), player => new ComputerCommander(sc!, player)), "Red", "Blue");
        sc.levelOf = _ => level;
        SystemUtil.initRNG(5);
        sc.players.initAI();
        return sc;
    }

    public static AI_Mind awake(this ScenarioController sc)
    {
        sc.players.gameStartedEvent();
        return sc.players[0]!.aiMind!;
    }

    /// <summary>Creates land regions that are connected in a row.</summary>
    public static QV_Region[] road(ScenarioController sc, params string[] names)
    {
        QV_Region[] regions = [.. names.Select(name => region(sc, name))];
        for (int i = 1; i < regions.Length; i++)
            connection(sc, regions[i - 1], regions[i]);
        return regions;
    }

    public static QV_Unit[] soldiers(int count, QV_Nation? nation) =>
        [.. Enumerable.Range(0, count).Select(i => unit($"soldier {i}", nation))];

    /// <summary>Puts soldiers aboard a ship, without a leader.</summary>
    public static void aboard(ScenarioController sc, QV_Unit ship, int soldiers)
    {
        for (int i = 0; i < soldiers; i++)
        {
            var soldier = passenger(nation: ship.nation);
            sc.units.add(soldier);
            ship.addTransportedUnit(soldier);
        }
    }

    /// <summary>Red's orders on land when it gives these regions the given values.</summary>
    public static IReadOnlyList<QV_StackPath> marches(this ScenarioController sc, params (QV_Region region, int points)[] wishes)
    {
        var mind = sc.awake();
        var profile = new AI_Profile();
        foreach (var (region, points) in wishes)
            profile.regionInterestPoints[region.id] = points;
        mind.behaviour.applyAIProfileTo(profile, null);
        mind.update();
        return sc.moveOrders.orders(GamePhaseType.LandMovement) ?? [];
    }
}
