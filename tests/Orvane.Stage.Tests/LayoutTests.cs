using System.Numerics;

namespace Orvane.Stage.Tests;

public class LayoutTests
{
    [Fact]
    public void aTurnedAndGrownNodeIsHitWhereItIsSeen()
    {
        var stage = new StageRoot(new NoPictures());
        stage.resize(800, 450);
        var turned = new Node { size = new(100, 20), position = new(200, 200), rotation = 90, scale = new(2, 1), solid = true };
        var corner = new Node { size = new(40, 30), anchor = Anchor.bottomRight, position = new(-16, -16), solid = true };
        stage.screens.push(new Screen { children = { turned, corner } });
        stage.update(0);

        // Half a pixel for each unit; the turned strip stands upright about its middle.
        Assert.Equal(new Vector2(125, 105), turned.windowCenter);
        Assert.Equal(turned, stage.hit(new(125, 60)));
        Assert.NotEqual(turned, stage.hit(new(150, 105)));
        Assert.Equal(new Vector2(800 - 18, 450 - 15.5f), corner.windowCenter);
    }
}
