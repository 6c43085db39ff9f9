namespace Orvane.Stage.Tests;

public class ScreenTests
{
    [Fact]
    public void Closing_a_screen_does_not_change_the_others()
    {
        var hand = Some.stage();
        var screens = hand.stage.screens;
        List<string> notices = [];
        screens.loaded += screen => notices.Add("+" + screen.name);
        screens.closed += screen => notices.Add("-" + screen.name);
        screens.define("Options", () => new Screen());

        var field = new TextField();
        screens.pushAlone(new Screen { name = "Map", children = { field } });
        hand.click(field);
        var options = screens.push("Options");
        Assert.False(field.isFocused);
        screens.push(new Screen { name = "Box" });
        options.close();
        options.close();

        Assert.Equal(["-Screen", "+Map", "+Options", "+Box", "-Options"], notices);
        Assert.Equal("Box", screens.top!.name);
        screens.top.close();
        Assert.True(field.isFocused);
        Assert.Throws<ArgumentException>(() => screens.push("Optoins"));
    }

    /// <summary>Keys must skip controls under a panel, where nobody would see the focus. Controls that a list has scrolled away
    /// are reached, and come into view.</summary>
    [Fact]
    public void The_focus_skips_controls_that_are_covered()
    {
        Button first = new("First"),
            hidden = new("Hidden") { position = new(0, 100) },
            far = new("Far") { margin = new(0, 900, 0, 0) };
        var list = new ScrollView(new Column { children = { far } }) { anchor = Anchor.right, size = new(200) };
        var hand = Some.stage(first, hidden, list);
        hand.stage.screens.push(
            new Screen
            {
                children =
                {
                    new Node
                    {
                        position = new(0, 90),
                        size = new(400, 200),
                        solid = true,
                    },
                },
            }
        );
        hand.tap(Keys.Tab);
        Assert.True(first.isFocused);
        hand.tap(Keys.Tab);
        Assert.True(far.isFocused);
    }

    /// <summary>A message over the map must not keep the keys from the map's own buttons, but a question may.</summary>
    [Fact]
    public void Tab_reaches_controls_below_a_message_but_not_below_a_question()
    {
        Button below = new("Go on"),
            above = new("Fold") { anchor = Anchor.bottom },
            asked = new("Yes");
        var hand = Some.stage(below);
        hand.stage.screens.push(new Screen { children = { above } });
        hand.tap(Keys.Tab);
        Assert.True(above.isFocused);
        hand.tap(Keys.Tab);
        Assert.True(below.isFocused);

        hand.stage.screens.push(new ModalScreen { children = { asked } });
        hand.tap(Keys.Tab);
        hand.tap(Keys.Tab);
        Assert.True(asked.isFocused);
    }
}
