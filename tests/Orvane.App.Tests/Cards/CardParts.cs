using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>The parts that every screen with cards has: a player's hand, the place to drop a card, and a die.
/// Uses the cards of the Marrow Line.</summary>
sealed class CardParts : Screen
{
    public CardParts(int cards = 5)
    {
        sc = new(new Table(new EmptyHall(), _ => new PassingCommander()));
        GM.seat(sc);
        Assert.True(sc.loadNewScenario(Path.Combine(PathGameData.pathToDefaultScenarios, "MarrowLine")));
        Assert.True(sc.loadNewPlayersSides(createPlayer: true));
        sc.updateLocalization();
        sc.initCurrentPlayer();
        Assert.True(sc.launchNewGame(11));
        player = sc.players.current!;
        foreach (var card in player.deck.Take(cards - player.cardsInHand.count).ToList())
        {
            player.deck.removeCard(card);
            player.cardsInHand.addCard(card);
            card.inHand = true;
        }

        surface = new Flat(Palette.plain);
        window.place.size = new(203, 293);
        children.Add([
            window.place.with(position: new(60, 60)),
            new Node
            {
                size = new(520, 200),
                position = new(540, 60),
                surface = GameTheme.panel,
                children = { die.with(position: new(30, 34)), odds.with(position: new(200, 60)) },
            },
            window.done.with(anchor: Anchor.bottomRight, position: new(-16, -16)),
            window.hand,
        ]);
        odds.show(new("Hit", 5, DieOdds.Outcome.good), new("Panic", 6, Palette.alarm), new("Miss", 9, DieOdds.Outcome.bad));
    }

    public ScenarioController sc { get; }
    public QV_Player player { get; }
    public CardWindow window { get; } = new("Drop a card here", "siege");
    public DiceButton die { get; } = new();
    public DieOdds odds { get; } = new();

    /// <summary>Waits until the player presses the die, then shows the result that the rules have drawn.</summary>
    public async Task throwDie(int result)
    {
        await die.invite();
        await die.roll(result);
    }

    /// <summary>Asks for a card, as the rules do. Only the cards at these positions in the hand can be played.</summary>
    public CardToPlay ask(params int[] playable)
    {
        for (int i = 0; i < player.cardsInHand.count; i++)
            player.cardsInHand[i]!.setPlayableState(playable.Contains(i));
        var question = new CardToPlay(player, sc.phases.currentPhaseType, null);
        _ = window.ask(question);
        return question;
    }

    public CardView card(int place) => window.hand.all[place];
}
