using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class GameLogViewerTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    [Fact]
    public async Task The_newest_debug_lines_are_shown_only_in_debug_mode()
    {
        var log = new GameLogViewer();
        hand.stage.screens.push(new Screen { children = { log } });
        try
        {
            GLV.log("for nobody");
            SharedData.debugMode = true;
            await Task.Run(() => Enumerable.Range(1, 600).ToList().ForEach(i => GLV.log($"way {i}")));
            hand.run();
            Assert.Equal((500, "way 101", "way 600"), (log.texts.Count(), log.texts.First(), log.texts.Last()));

            log.show(true);
            hand.run(.5f);
            var whole = log.size;
            log.show(false);
            hand.run(.5f);
            log.show(false);
            hand.run(.5f);
            log.show(true);
            hand.run(.5f);
            Assert.Equal(whole, log.size);
        }
        finally
        {
            SharedData.debugMode = false;
        }
    }
}
