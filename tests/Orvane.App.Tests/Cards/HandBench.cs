using System.Diagnostics;
using Orvane.Rules;
using Xunit.Abstractions;

namespace Orvane.App.Tests;

/// <summary>Measures frames while the pointer moves along a hand of ten cards. Checks only the number of calls to the graphics card,
/// because times differ between machines.</summary>
public class HandBench(ITestOutputHelper output)
{
    [Fact, Trait("Category", "Slow")]
    public void Moving_the_pointer_over_the_hand_of_cards()
    {
        var stage = new StageRoot(new PictureStore(PathGameData.assetsRoot), GameTheme.theme);
        var hand = new StageHand(stage);
        stage.screens.push(new CardParts(10)).ask(0, 2, 4, 6, 8);
        hand.run(1);
        var painter = new FramePainter((Fonts)stage.fonts);
        List<double> all = [];
        for (int frame = 0; frame < 600; frame++)
        {
            stage.pointer.moveTo(new(300 + 1000 * MathF.Abs(MathF.Sin(frame / 60f)), 800));
            long start = Stopwatch.GetTimestamp();
            stage.update(1 / 60f);
            painter.begin(1600, 900);
            stage.draw(painter);
            painter.end();
            if (frame >= 100)
                all.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        all.Sort();
        output.WriteLine($"a frame: {all[250]:F2} ms, 95% {all[475]:F2}, worst {all[^1]:F2}; {painter.callCount} calls");
        Assert.InRange(painter.callCount, 1, 10);
    }
}
