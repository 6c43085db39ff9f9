namespace Orvane.Rules.Tests;

public class BattleFightTests
{
    [Theory]
    [InlineData(DomainType.Land)]
    [InlineData(DomainType.Sea)]
    public async Task Every_battle_ends_and_its_record_tells_what_happened(DomainType domain)
    {
        for (int seed = 0; seed < 4000; seed++)
        {
            var (sc, seen) = Some.duel(seed);
            var armies = new RandomArmies(seed);
            var battle = Some.battle(sc, armies.army(domain), armies.army(domain), domain);

            var record = await new BattleFight(sc, battle).fight();

            string about = $"{domain} battle {seed}";
            Assert.True(seen.events.OfType<UnitKilled>().GroupBy(killed => killed.unit).All(deaths => deaths.Count() == 1), $"{about}: somebody died twice");
            Assert.True(diceTold(seen).SequenceEqual(record.dices ?? []), $"{about}: other dice than those seen");
            Assert.True(seen.events.OfType<UnitFired>().All(resultFits), $"{about}: a shot that its die does not explain");
            Assert.Equal(record.engagedUnits!.Select((unit, i) => unit.isCombat ? record.engagedUnitsInitialSteps![i] - unit.stepsCurrent : 0).Sum(),
                record.stepsLostCountAttacker + record.stepsLostCountDefender);
            Assert.Equal(record.engagedUnits!.deadCount(), record.killedUnits?.count ?? 0);
            Assert.IsType<BattleEnded>(seen.events[^1]);
        }
    }

    static IEnumerable<int> diceTold(Chronicle seen) => seen.events.SelectMany(told => told switch
    {
        UnitFired shot => [shot.die],
        RoutTested test => [test.die],
        ManeuverTested test => [test.attackerDie, test.defenderDie],
        LeaderTested test => test.secondDie is { } second ? [test.die, second] : [test.die],
        _ => Array.Empty<int>(),
    });

    static bool resultFits(UnitFired shot) =>
        shot.result == AttackResultType.Fail == shot.die > shot.combatFactor;
}
