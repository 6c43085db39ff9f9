using System.Diagnostics;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Measures how long 1,000 land battles of ten units against ten take.</summary>
static class BattleBench
{
    const int battles = 1000,
        unitsASide = 10;

    public static async Task run()
    {
        var sc = TwoSides.begin((_, _) => new PassingCommander());
        sc.phases.setPhase(GamePhaseType.Battle);
        var field = new QV_Region
        {
            name = "Field",
            terrain = new QV_Terrain { domain = DomainType.Land },
        };
        for (int run = 1; run <= 5; run++)
        {
            int rounds = 0;
            var clock = Stopwatch.StartNew();
            for (int i = 0; i < battles; i++)
            {
                var (red, blue) = (army(sc.nationSides[0]!), army(sc.nationSides[1]!));
                var battle = new BattleController(sc, red, blue, field, DomainType.Land, isBombing: false);
                await new BattleFight(sc, battle).fight();
                rounds += battle.round;
            }
            Console.WriteLine($"run {run}: {battles} battles, {rounds} rounds in {clock.ElapsedMilliseconds} ms");
        }
    }

    static QV_UnitStack army(QV_NationSide side)
    {
        var army = new QV_UnitStack();
        for (int i = 0; i < unitsASide; i++)
        {
            var unit = new QV_Unit
            {
                name = "infantry",
                nation = side[0],
                stepsMax = 2,
                stepsCurrent = 2,
                damagePerHit = 1,
            };
            unit.role = (UnitRoleType)(i % 4);
            unit.setMoral(2 + i % 3);
            unit.addMoveDomain(DomainType.Land, setMain: true);
            unit.addCombatDomain(DomainType.Land, 3 + i % 3, 3 + i % 3, canFight: true, isLeader: false);
            army.addUnit(unit);
        }
        return army;
    }
}
