namespace Orvane.Rules.Tests;

public class WholeTurnTests
{
    [Fact]
    public async Task Restless_armies_fight_on_land_at_sea_and_in_the_air()
    {
        var seen = new Chronicle();
        ScenarioController? sc = null;
        var commander = new RestlessCommander(() => sc!);
        sc = new ScenarioController(new Table(seen, _ => commander));
        GM.seat(sc);
        Assert.True(sc.loadNewScenario(Path.Combine(PathGameData.pathToDefaultScenarios, "MarrowLine")));
        Assert.True(sc.loadNewPlayersSides(createPlayer: true));
        sc.initCurrentPlayer();
        sc.players.setPlayersHuman();
        Assert.True(sc.launchNewGame(3));

        var loop = new TurnLoop(sc);
        List<string> faults = [];
        seen.whenShown = told =>
        {
            if (told is not PhaseEnded ended) return;
            string when = $"Turn {sc.currentTurn}, {ended.player.name}, after {ended.phase.GetType().Name}";
            faults.AddRange(sc.checkPlaces().Select(fault => $"{when}: {fault}"));
            if (ended.phase is ZUN_PhaseEndTurn)
                faults.AddRange(sc.regions.Where(region => region.isInBattle).Select(region => $"{when}: nobody has ended the battle of {region.name}"));
            if (ended.phase is ZUN_PhaseBattle)
                faults.AddRange(sc.units.Where(unit => unit.modificatorList.Any(mod => mod.phase == GamePhaseType.Battle)).Select(unit => $"{when}: {unit.name} still fights"));
            loop.stopBeforeNext |= sc.currentTurn > 12;
        };
        await loop.run();

        Assert.Empty(faults);
        Assert.Equal([DomainType.Land, DomainType.Sea], seen.events.OfType<BattleEnded>().Select(ended => ended.result.domain).Distinct().Order());
        foreach (var kind in new[] { typeof(SiegeDecided), typeof(BombsDropped), typeof(StackIntercepted), typeof(RegionTaken), typeof(StructureTaken) })
            Assert.Contains(seen.events, kind.IsInstanceOfType);
        Assert.Contains(seen.events, told => told is PhaseReady { phase: ZUN_PhaseAerialBattleDetails });
    }

    [Theory]
    [InlineData(GamePhaseType.Breakthrough, GamePhaseType.Breakthrough)]
    [InlineData(GamePhaseType.BattleGroundDetails, GamePhaseType.BattleGroundDetails)]
    [InlineData(GamePhaseType.Battle, GamePhaseType.PreGroundBattle)]
    public void A_game_saved_between_battles_goes_on_there(GamePhaseType saved, GamePhaseType loaded)
    {
        var phases = new PhaseController { pCurrentOrderIndex = new PhaseController().orderIndexOf(GamePhaseType.PreGroundBattle) };
        phases.setPhase(saved);
        var restored = new PhaseController();
        restored.fromDictionary(ParserUtil.load(new StringReader(ParserUtil.encode(phases.toDictionary()))));
        Assert.Equal(loaded, restored.currentPhaseType);
    }
}
