namespace Orvane.Rules.Tests;

public class ChanceTests
{
    [Fact]
    public void A_seed_always_gives_the_same_sequence()
    {
        var zero = new RandomGenerator(0);
        Assert.Equal([1559595546, 1755192844, 1649316166], [zero.raw(), zero.raw(), zero.raw()]);

        seatGame();
        SystemUtil.initRNG(42);
        Assert.Equal([6, 1, 1, 5, 1, 2, 7, 5], Enumerable.Range(0, 8).Select(_ => SystemUtil.randomRange(0, 9)));

        // This range is as wide as that for the seed of a turn, so each number takes two raw values.
        SystemUtil.initRNG(0);
        Assert.Equal([-1559595548, 1649316165], Enumerable.Range(0, 2).Select(_ => SystemUtil.randomRange(int.MinValue, int.MaxValue - 1)));

        Assert.Equal(new RandomGenerator(-5).raw(), new RandomGenerator(5).raw());
        Assert.InRange(new RandomGenerator(int.MinValue).raw(), 0, int.MaxValue - 1);
    }

    [Fact]
    public void Random_numbers_and_ids_continue_after_loading()
    {
        var game = seatGame();
        SystemUtil.initRNG(11);
        SystemUtil.randomRange(1, 6);
        SystemUtil.randomRange(0f, 1f);
        SystemUtil.newGuid();
        var (seed, draws, idSeed, idDraws) = (game.chance.seed, game.chance.draws, game.chance.idSeed, game.chance.idDraws);
        var next = (SystemUtil.randomRange(0, 9999), SystemUtil.newGuid(), SystemUtil.newGuid());

        seatGame();
        SystemUtil.initRNG(seed, draws);
        SystemUtil.initIds(idSeed, idDraws);

        Assert.Equal(next, (SystemUtil.randomRange(0, 9999), SystemUtil.newGuid(), SystemUtil.newGuid()));
    }

    [Fact]
    public void Forced_values_come_first_and_use_no_random_number()
    {
        var game = seatGame();
        SystemUtil.initRNG(42);
        SystemUtil.forceRNG([7, 42]);
        Assert.Equal([7, 42, 6], [SystemUtil.randomRange(0, 9), SystemUtil.randomRange(0, 9), SystemUtil.randomRange(0, 9)]);

        Assert.False(SystemUtil.shouldBeDone(0));
        Assert.Equal(2, game.chance.draws);
        Assert.True(SystemUtil.shouldBeDone(100));
        Assert.Equal(2, game.chance.draws);
    }

    [Fact]
    public void The_same_seed_gives_the_same_shuffle()
    {
        seatGame();
        SystemUtil.initRNG(3);
        List<int> cards = [1, 2, 3, 4, 5];
        ListUtil.shuffleEnd(cards, 2);
        Assert.Equal([1, 2, 3], cards[..3]);
        ListUtil.shuffle(cards);

        SystemUtil.initRNG(3);
        List<int> again = [1, 2, 3, 4, 5];
        ListUtil.shuffleEnd(again, 2);
        ListUtil.shuffle(again);
        Assert.Equal(cards, again);
        Assert.Equal([1, 2, 3, 4, 5], cards.Order());
    }

    [Fact]
    public void A_new_random_log_contains_only_numbers_drawn_since_then()
    {
        using var folder = Some.folder();
        var game = seatGame();
        (game.settings.debugMode, game.settings.debugRandom) = (true, true);
        SharedData.initRandomLog();
        SystemUtil.randomRange(1, 6);
        SharedData.initRandomLog();
        SystemUtil.initRNG(42);
        SystemUtil.randomRange(0, 9);
        SharedData.randomLog!.closeLogFile();

        Assert.Equal("Random [0 ; 9] = 6", File.ReadAllText(SharedData.randomLog.pPathFilename).Trim());
    }

    static ScenarioController seatGame()
    {
        var game = new ScenarioController();
        GM.seat(game);
        return game;
    }
}
