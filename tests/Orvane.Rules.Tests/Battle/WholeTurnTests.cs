namespace Orvane.Rules.Tests;

public class WholeTurnTests
{
    static readonly Type[] expected =
    [
        typeof(BattleEnded),
        typeof(BreakthroughBegan),
        typeof(SiegeDecided),
        typeof(BombsDropped),
        typeof(StackIntercepted),
        typeof(StructureTaken),
    ];

    /// <summary>The scenarios change and the wars are random, so this plays as many as it takes to see every kind of event.</summary>
    [Fact]
    public async Task Random_wars_contain_every_kind_of_event_and_no_faults()
    {
        List<string> faults = [];
        HashSet<Type> kinds = [];
        for (int seed = 1; seed <= 20 && !kinds.IsSupersetOf(expected); seed++)
            foreach (var told in await war(seed, faults))
                kinds.Add(told.GetType());

        Assert.Empty(faults);
        Assert.Empty(expected.Except(kinds));
    }

    static async Task<List<GameEvent>> war(int seed, List<string> faults)
    {
        var seen = new Chronicle();
        ScenarioController? sc = null;
        var commander = new RestlessCommander(() => sc!);
        sc = Some.newGame(seed, new Table(seen, _ => commander), "MarrowLine");
        sc.players.first!.playerType = PlayerType.Human;

        var loop = new TurnLoop(sc);
        seen.whenShown = told =>
        {
            if (told is PhaseBegan or BattleEnded or SiegeDecided && sc.phases.isInFight != told is not PhaseBegan)
                faults.Add($"War {seed}: a save would harm {told}");
            if (told is not PhaseEnded ended)
                return;
            string when = $"War {seed}, turn {sc.currentTurn}, {ended.player.name}, after {ended.phase.GetType().Name}";
            faults.AddRange(sc.checkPlaces().Select(fault => $"{when}: {fault}"));
            if (ended.phase is ZUN_PhaseEndTurn)
                faults.AddRange(
                    sc.regions.Where(region => region.isInBattle && region.anchorsSide().Count < 2)
                        .Select(region => $"{when}: nobody fights in {region.name}")
                );
            if (ended.phase is ZUN_PhaseBattle)
                faults.AddRange(
                    sc.units.Where(unit => unit.modificatorList.Any(mod => mod.phase == GamePhaseType.Battle))
                        .Select(unit => $"{when}: {unit.name} still fights")
                );
            loop.stopBeforeNext |= sc.currentTurn > 12;
        };
        await loop.run();
        return seen.events;
    }

    [Theory]
    [InlineData(GamePhaseType.Breakthrough, GamePhaseType.Breakthrough)]
    [InlineData(GamePhaseType.BattleGroundDetails, GamePhaseType.BattleGroundDetails)]
    [InlineData(GamePhaseType.Battle, GamePhaseType.PreGroundBattle)]
    public void A_game_saved_between_battles_continues_there(GamePhaseType saved, GamePhaseType loaded)
    {
        var phases = new PhaseController { pCurrentOrderIndex = new PhaseController().orderIndexOf(GamePhaseType.PreGroundBattle) };
        phases.setPhase(saved);
        var restored = new PhaseController();
        restored.fromDictionary(ParserUtil.load(new StringReader(ParserUtil.encode(phases.toDictionary()))));
        Assert.Equal(loaded, restored.currentPhaseType);
    }
}
