using Orvane.Rules;

namespace Orvane.App.Tests;

public class CardPartsTests
{
    readonly StageHand hand = OpenWar.withoutWindow();
    readonly CardParts parts = new();

    public CardPartsTests()
    {
        hand.stage.screens.push(parts);
        hand.run();
    }

    /// <summary>In a siege, the main button of the screen can roll the die too.</summary>
    [Fact]
    public void A_die_rolled_by_another_button_stops_waiting_for_a_click()
    {
        var press = parts.die.invite();
        _ = parts.die.roll(5);
        hand.run(1);
        Assert.True(press.IsCompleted);
        Assert.Equal((5, false), (parts.die.value, parts.die.enabled));
    }

    [Theory]
    [InlineData("drag", 1)]
    [InlineData("click and button", 1)]
    [InlineData("double click and button", 1)]
    [InlineData("click and place", 1)]
    [InlineData("keys", 1)]
    [InlineData("place without a card, then none", -1)]
    [InlineData("put back, then none", -1)]
    [InlineData("drag a card that can't be played, then none", -1)]
    [InlineData("drag beside the place, then none", -1)]
    public void A_card_is_played_by_mouse_or_keys(string way, int played)
    {
        var question = parts.ask(1, 3);
        hand.run(.5f);
        var card = parts.card(1);
        switch (way)
        {
            case "drag":
                hand.drag(card, parts.window.place);
                break;
            case "click and button":
                hand.click(card);
                hand.click(parts.window.done);
                break;
            case "double click and button":
                hand.doubleClick(card);
                hand.run(.3f);
                hand.click(parts.window.done);
                break;
            case "click and place":
                hand.click(card);
                hand.click(parts.window.place);
                break;
            case "keys":
                for (int i = 0; i < 9 && !card.isFocused; i++)
                    hand.tap(Keys.Tab);
                hand.tap(Keys.Enter);
                hand.run(.3f);
                hand.tap(Keys.Enter);
                break;
            case "place without a card, then none":
                hand.click(parts.window.place);
                Assert.False(question.isAnswered);
                hand.click(parts.window.done);
                break;
            case "put back, then none":
                hand.click(card);
                hand.run(.3f);
                hand.click(card);
                hand.click(parts.window.done);
                break;
            case "drag beside the place, then none":
                hand.drag(card, new Vector2(1200, 300));
                Assert.False(question.isAnswered);
                hand.click(parts.window.done);
                break;
            default:
                hand.drag(parts.card(2), parts.window.place);
                Assert.False(question.isAnswered);
                hand.click(parts.window.done);
                break;
        }
        Assert.True(question.isAnswered);
        Assert.Equal(played < 0 ? null : parts.player.cardsInHand[played], question.card);
        Assert.False(parts.window.isOpen);
    }

    [Fact]
    public void Return_does_not_end_the_playing_of_cards_that_are_just_appearing()
    {
        var question = parts.ask(1, 3);
        hand.tap(Keys.Enter);
        Assert.False(question.isAnswered);
        hand.run(.5f);
        hand.tap(Keys.Enter);
        Assert.True(question.isAnswered);
    }

    /// <summary>This must also work where the cards overlap. No card may be pushed out of the room that the hand has.</summary>
    [Theory]
    [InlineData(10, 960), InlineData(8, 904), InlineData(5, 700), InlineData(4, 1200)]
    public void The_pointer_brings_every_card_of_the_hand_forward(int count, float room)
    {
        var many = hand.stage.screens.push(new CardParts(count));
        many.window.hand.room = room;
        many.ask(Enumerable.Range(0, count).ToArray());
        hand.run(.5f);
        List<CardView> seen = [];
        for (float x = 800 - room / 2; x < 800 + room / 2; x += 2)
        {
            hand.stage.pointer.moveTo(new(x, 800));
            hand.run();
            if (many.window.hand.all.FirstOrDefault(card => card.isForward) is not { } front || seen.LastOrDefault() == front)
                continue;
            seen.Add(front);
            hand.run(.3f);
            Assert.All(many.window.hand.all, card => Assert.InRange(MathF.Abs(card.position.X), 0, (room - CardFace.wide) / 2 + 1));
        }
        Assert.Equal(many.window.hand.all, seen);
    }

    /// <summary>Return plays the card with the focus, so no other card may be in front.</summary>
    [Fact]
    public void Keys_bring_a_card_forward_although_the_pointer_rests_on_another()
    {
        parts.ask(0, 1, 2, 3, 4);
        hand.run(.5f);
        hand.point(parts.card(1));
        hand.run(.5f);
        while (!parts.card(3).isFocused)
            hand.tap(Keys.Tab);
        hand.run(.5f);
        Assert.True(parts.card(3).isForward);
    }

    [Theory]
    [InlineData(8, 904), InlineData(5, 700)]
    public void A_hand_has_titles_of_one_size_and_pictures_at_one_height(int count, float room)
    {
        var many = hand.stage.screens.push(new CardParts(count));
        many.window.hand.room = room;
        many.ask(Enumerable.Range(0, count).ToArray());
        hand.stage.pointer.moveTo(new(800, 100));
        hand.run(.5f);
        var cards = many.window.hand.all;
        var parts = cards.Select(card => card.children.OfType<CardFace>().Single().children[0].children).ToList();
        Assert.Single(parts.Select(part => ((Label)part[0]).font).Distinct());
        Assert.Single(parts.Select(part => part[1].toParent.Translation.Y).Distinct());

        // A card that comes forward must not move the others.
        var before = cards.Select(card => card.position).ToList();
        hand.point(cards[2]);
        hand.run(.5f);
        Assert.Single(cards.Where((card, i) => card.position != before[i]));
    }

    // The numbers are positions among the top four cards of the draw pile. `order` names them from the lowest card to the top.
    [Theory]
    [InlineData("3 1 0 2", "3 1 0 2")]
    [InlineData("3 1 3 0 2 3", "1 0 2 3")] // the second click on 3 takes it back, so it comes last
    public void Clicks_decide_the_order_of_cards_on_the_draw_pile(string clicks, string order)
    {
        var question = new CardsToOrder(new(parts.player.deck.TakeLast(4)));
        choose(CardOffer.of(question), clicks, question.choose);
        Assert.Equal(order.Split().Select(int.Parse).Select(place => question.cards[place]), question.order!);
    }

    [Theory]
    [InlineData("0 2", "0 2")]
    [InlineData("0 2 3", "2 3")] // a third card puts back the first
    [InlineData("0 0 1 2", "1 2")]
    public void Exactly_the_required_number_of_cards_is_discarded(string clicks, string gone)
    {
        var question = new CardsToDiscard(parts.player, parts.player.cardsInHand, 2);
        choose(CardOffer.of(question), clicks, question.choose);
        Assert.Equal(gone.Split().Select(int.Parse).Select(place => question.cards[place]), question.selection);
    }

    /// <summary>A chosen card moves to a place above the row. If there are many cards, it stays where it is.</summary>
    [Theory, InlineData(4), InlineData(8)]
    public void A_double_click_chooses_a_card_to_discard(int count)
    {
        var player = new CardParts(count).player;
        var screen = hand.stage.screens.push(new GUICardChoice(CardOffer.of(new CardsToDiscard(player, player.cardsInHand, 1))));
        hand.run(.5f);
        hand.doubleClick(hand.all<CardView>(card => card.screen == screen).First());
        hand.run(.5f);
        hand.tap(Keys.Enter);
        Assert.False(screen.isOpen);
        Assert.Equal(player.cardsInHand.Take(1), answerOf(screen));
    }

    [Theory, InlineData(1), InlineData(-1)]
    public void The_pointer_reaches_each_card_of_a_whole_draw_pile(int way)
    {
        var pile = parts.sc.cards.Take(24).ToList();
        var screen = hand.stage.screens.push(new GUICardChoice(new(pile, "", "") { least = 1, most = 1 }));
        hand.run(.5f);
        HashSet<QV_Card> seen = [];
        foreach (int y in (int[])[350, 650])
            for (int x = way > 0 ? 20 : 1580; x is > 0 and < 1600; x += way * 10)
            {
                hand.stage.pointer.moveTo(new(x, y));
                hand.run(.05f);
                seen.UnionWith(hand.all<CardView>(card => card.screen == screen && card.isForward).Select(card => card.card));
            }
        Assert.Equal(24, seen.Count);
    }

    [Theory]
    [InlineData(8, 1, 1600, 900)]
    [InlineData(12, 5, 1024, 640)]
    [InlineData(7, 3, 1024, 640)]
    public void No_card_covers_another_or_moves_when_many_are_discarded(int count, int gone, int wide, int high)
    {
        hand.stage.resize(wide, high);
        var player = new CardParts(count).player;
        var question = new CardsToDiscard(player, player.cardsInHand, gone);
        var screen = hand.stage.screens.push(new GUICardChoice(CardOffer.of(question)));
        hand.run(.5f);
        var cards = hand.all<CardView>(card => card.screen == screen).ToList();
        Assert.Equal(count, cards.Count);
        var others = cards[gone..];
        var before = others.ConvertAll(card => card.position);
        foreach (var card in cards.Take(gone))
        {
            hand.click(card);
            hand.run(.5f);
        }
        hand.stage.pointer.moveTo(default);
        hand.run(.5f);
        Assert.Equal(before, others.ConvertAll(card => card.position));
        var places = cards.ConvertAll(card => (from: card.windowPoint(default), to: card.windowPoint(card.size)));
        Assert.All(places, one => Assert.True(one.from is { X: >= 0, Y: >= 0 } && one.to.X <= wide && one.to.Y <= high));
        Assert.All(places, one =>
            Assert.Single(places, other =>
                one.from.X < other.to.X && other.from.X < one.to.X && one.from.Y < other.to.Y && other.from.Y < one.to.Y
            )
        );
        hand.tap(Keys.Enter);
        Assert.Equal(player.cardsInHand.Take(gone), answerOf(screen));
    }

    [Fact]
    public void A_card_that_moves_while_the_window_becomes_narrower_ends_at_its_new_place()
    {
        var player = new CardParts(7).player;
        var screen = hand.stage.screens.push(new GUICardChoice(CardOffer.of(new CardsToDiscard(player, player.cardsInHand, 1))));
        hand.run(.5f);
        var cards = hand.all<CardView>(card => card.screen == screen).ToList();
        hand.click(cards[^1]);
        hand.stage.pointer.moveTo(default);
        var places = inNarrowWindow();
        hand.stage.resize(1600, 900);
        hand.run(.5f);
        Assert.Equal(inNarrowWindow(), places);

        List<Vector2> inNarrowWindow()
        {
            hand.stage.resize(1024, 640);
            hand.run(.5f);
            return cards.ConvertAll(card => card.position);
        }
    }

    [Fact]
    public void No_text_of_a_card_choice_is_cut_off_in_a_narrow_window()
    {
        hand.stage.resize(1024, 768);
        var screen = hand.stage.screens.push(
            new GUICardChoice(CardOffer.of(new CardsToDiscard(parts.player, parts.player.cardsInHand, 2)))
        );
        hand.run(.5f);
        Assert.All(hand.all<Label>(label => label.screen == screen && label.text != ""), label =>
        {
            Assert.InRange(label.windowPoint(Vector2.Zero).X, 0, 1024);
            Assert.InRange(label.windowPoint(label.size).X, 0, 1024);
        });
    }

    void choose(CardOffer offer, string clicks, Func<IEnumerable<QV_Card>, bool> answer)
    {
        var screen = hand.stage.screens.push(new GUICardChoice(offer));
        hand.run(.3f);
        foreach (int place in clicks.Split().Select(int.Parse))
        {
            Assert.True(screen.isOpen);
            // The screen shows the draw pile with its top card first.
            int at = offer.isOrder ? offer.cards.Count - 1 - place : place;
            hand.click(hand.all<CardView>(card => card.screen == screen).First(card => card.card == offer.cards[at]));
            hand.run(.5f);
        }
        hand.tap(Keys.Enter);
        hand.tap(Keys.Enter);
        Assert.False(screen.isOpen);
        Assert.True(answer(answerOf(screen)));
    }

    static IReadOnlyList<QV_Card> answerOf(GUICardChoice screen) => screen.answer.Result!;

    [Fact]
    public void The_die_waits_for_a_click_and_then_shows_the_given_number()
    {
        Task thrown;
        using (hand.stage.loop.hold())
            thrown = parts.throwDie(7);
        hand.run(1);
        Assert.Null(parts.die.value);

        hand.click(parts.die);
        Assert.True(parts.die.isRolling);
        hand.run(.6f);
        Assert.True(thrown.IsCompletedSuccessfully);
        Assert.Equal(7, parts.die.value);

        var first = parts.die.roll(2);
        var second = parts.die.roll(5);
        hand.run();
        Assert.True(first.IsCompleted && !second.IsCompleted);
        parts.close();
        Assert.True(second.IsCompleted);
        Assert.Equal(5, parts.die.value);
    }
}

[Collection("program")]
public class CardPictures
{
    [Fact, Trait("Category", "Pictures")]
    public void Parts() => Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
        {
            var parts = hand.stage.screens.push(new CardParts(6));
            parts.ask(0, 1, 3, 5);
            using (hand.stage.loop.hold())
                _ = parts.throwDie(8);
            hand.run(.5f);
            hand.point(parts.card(3));
            hand.run(.5f);
            Studio.save("card-parts");
            hand.point(parts.card(4));
            parts.odds.rolled = 8;
            hand.click(parts.die);
            hand.run(.6f);
            hand.point(parts.card(2));
            hand.run(.5f);
            Studio.save("card-parts-reason");
        });
}
