namespace Orvane.Stage.Tests;

public class TimeTests
{
    [Fact]
    public void A_wait_ends_exactly_once()
    {
        var owner = new Node();
        var hand = Some.stage(owner);
        using var leaving = new CancellationTokenSource();
        List<string> ends = [];

        async Task flow(string name, Task<bool> wait)
        {
            try
            {
                ends.Add($"{name} {await wait}");
            }
            catch (OperationCanceledException)
            {
                ends.Add($"{name} cancelled");
            }
        }

        int thread = Environment.CurrentManagedThreadId;
        hand.play(async () =>
        {
            var clock = hand.stage.clock;
            Task[] all =
            [
                flow("done", clock.wait(.1f)),
                flow("gone", clock.wait(9, owner)),
                flow("left", clock.wait(9, null, leaving.Token)),
            ];
            await clock.wait(.2f);
            Assert.Equal(thread, Environment.CurrentManagedThreadId);
            owner.remove();
            leaving.Cancel();
            await Task.WhenAll(all);
        });
        Assert.Equal(["done True", "gone False", "left cancelled"], ends);
    }

    [Fact]
    public void Planned_calls_follow_the_speed_of_the_clock_and_end_with_their_owner()
    {
        var owner = new Node();
        var hand = Some.stage(owner);
        var clock = hand.stage.clock;
        int late = 0,
            each = 0,
            next = 0;
        clock.after(.5f, () => late++, owner);
        clock.eachFrame(_ => each++, owner);

        clock.scale = 0;
        clock.nextFrame(() => next++);
        hand.run(1);
        Assert.Equal((0, 1), (late, next));
        clock.scale = 4;
        hand.run(.2f);
        Assert.Equal(1, late);

        clock.after(.1f, () => late++, owner);
        owner.remove();
        int before = each;
        hand.run(1);
        Assert.Equal((1, before), (late, each));
    }

    [Fact]
    public void A_sequence_plays_its_parts_and_can_be_stopped_or_finished()
    {
        var card = new Node();
        var hand = Some.stage(card);
        List<string> said = [];

        Tween play() =>
            card.play(
                Tween
                    .sequence(
                        card.moveTo(new(100, 0), .2f, Ease.Linear),
                        Tween.together(card.fadeTo(0, .2f), card.turnTo(90, .1f)),
                        Tween.call(() => said.Add("turned")),
                        card.moveTo(new(100, 50), .2f)
                    )
                    .then(() => said.Add("done"))
            );

        var first = play();
        hand.run(.1f);
        Assert.Equal((50, 1f), (card.position.X, card.alpha), (a, b) => Math.Abs(a.Item1 - b.Item1) < 2 && a.Item2 == b.Item2);
        first.stop();
        hand.run(1);
        Assert.True(card.position.X < 60 && said.Count == 0);

        var second = play();
        hand.run(.1f);
        second.finish();
        Assert.Equal((new Vector2(100, 50), 0f, 90f), (card.position, card.alpha, card.rotation));
        Assert.Equal(["turned", "done"], said);
    }

    [Fact]
    public void A_new_animation_replaces_one_that_repeats()
    {
        var mark = new Node();
        var hand = Some.stage(mark);
        int rounds = 0;
        mark.play(
            Tween
                .sequence(mark.moveTo(new(60, 0), .1f, Ease.Linear), mark.moveTo(new(60, 60), .1f, Ease.Linear), Tween.call(() => rounds++))
                .loop()
        );
        mark.fadeTo(0, .1f).backAndForth();
        float least = 1;
        Vector2 far = default;
        hand.afterFrame = () => (least, far) = (Math.Min(least, mark.alpha), Vector2.Max(far, mark.position));
        hand.run(1.05f);
        Assert.Equal(5, rounds);
        Assert.InRange(far.Y, 45, 60);
        Assert.InRange(least, 0, .2f);
        Assert.InRange(mark.position.X, 0, 60);

        mark.moveTo(new(500, 0), .1f);
        hand.run(1);
        Assert.Equal(new Vector2(500, 0), mark.position);
    }

    [Fact]
    public void Stopping_animations_also_cancels_those_that_have_not_begun()
    {
        var mark = new Node();
        var hand = Some.stage(mark);
        mark.fadeTo(0, .1f);
        mark.play(Tween.sequence(Tween.pause(.2f), mark.moveTo(new(60, 0), .1f)));
        mark.stopTweens();
        hand.run(.5f);
        Assert.Equal((1, Vector2.Zero), (mark.alpha, mark.position));
    }

    [Fact]
    public void A_punch_or_shake_animation_ends_where_it_began()
    {
        var mark = new Node { scale = new(2), position = new(30, 40) };
        var hand = Some.stage(mark);
        mark.punch();
        mark.shake();
        hand.run(.15f);
        Assert.NotEqual(new Vector2(2), mark.scale);
        Assert.NotEqual(new Vector2(30, 40), mark.position);
        hand.run(1);
        Assert.Equal((new Vector2(2), new Vector2(30, 40)), (mark.scale, mark.position));
    }
}
