namespace Orvane.Stage.Tests;

public class WidgetTests
{
    readonly List<string> heard = [];

    [Fact]
    public void A_rotated_list_scrolls_by_wheel_and_scroll_bar()
    {
        var rows = new Column();
        for (int i = 0; i < 50; i++)
        {
            string name = $"row {i}";
            rows.add(new Choice(name, () => heard.Add(name)) { height = 40 });
        }
        var list = new ScrollView(rows)
        {
            size = new(200, 400),
            position = new(300, 200),
            rotation = 90,
        };
        var hand = Some.stage(list);
        var bar = list.children[1];

        // The list is turned to the right, so the first row is at the right side, and the bar is at the bottom.
        hand.click(rows.children[0]);
        Assert.True(rows.children[0].windowCenter.X > rows.children[3].windowCenter.X);
        hand.click(rows.children[20]);
        Assert.Equal(["row 0"], heard);

        hand.point(rows.children[0]);
        hand.stage.pointer.wheel(-2);
        Assert.Equal(120, list.offset.Y);

        hand.stage.pointer.moveTo(bar.windowPoint(new(4, 399)));
        hand.stage.pointer.press();
        Assert.Equal(list.farthest, list.offset);
        hand.stage.pointer.moveTo(bar.windowPoint(new(-500, 200)));
        hand.stage.pointer.release();
        Assert.InRange(list.offset.Y, 650, 950);

        list.scrollTo(Vector2.Zero, .2f);
        hand.run(.1f);
        Assert.InRange(list.offset.Y, 1, 600);
        hand.run(.2f);
        Assert.Equal(0, list.offset.Y);

        // A list that becomes shorter stays in view.
        list.scrollTo(list.farthest);
        foreach (var row in rows.children.Skip(15).ToList())
            row.remove();
        hand.run();
        Assert.Equal(15 * 40 - 400, list.offset.Y);
    }

    [Fact]
    public void Controls_report_what_the_user_has_changed()
    {
        var slider = new Slider(2, value => heard.Add($"slider {value}"))
        {
            most = 10,
            step = 2,
            width = 400,
            stretch = Stretch.None,
        };
        var fog = new Toggle("Fog", false, on => heard.Add($"fog {on}"));
        var side = new DropDown(["Velmar", "Sorrin", "Dask"], 0, index => heard.Add($"side {index}"));
        var sides = new ChoiceGroup { changed = one => heard.Add($"choice {((Button)one!).text}") };
        Button land = new("Land") { group = sides, chosen = true },
            sea = new("Sea") { group = sides };
        var pages = new Tabs { changed = page => heard.Add($"page {page}") }
            .with("One", new Label("first"))
            .with("Two", new Label("second"));
        var hand = Some.stage(
            new Column
            {
                width = 500,
                height = 600,
                children = { slider, fog, side, land, sea, pages },
            }
        );

        hand.click(slider);
        hand.click(fog);
        hand.click(side);
        hand.click(hand.find<Choice>(row => ((Label)row.children[0]).text == "Dask"));
        hand.click(sea);
        hand.click(sea);
        hand.click(hand.button("Two"));
        Assert.Equal(["slider 6", "fog True", "side 2", "choice Sea", "page 1"], heard);
        Assert.False(land.chosen);
        Assert.Null(hand.stage.popup);
        Assert.Equal("second", hand.find<Label>(label => label.text is "first" or "second").text);

        // A row that is taken out of its list is not chosen any more. Another screen that opens and closes changes nothing.
        sea.remove();
        Assert.Null(sides.chosen);
        land.chosen = true;
        hand.stage.screens.push(new Screen()).close();
        Assert.Equal(land, sides.chosen);

        // A click beside an open list closes it and does nothing else. The keys can choose an entry too.
        heard.Clear();
        hand.click(side);
        hand.click(fog);
        Assert.Null(hand.stage.popup);
        hand.stage.keyboard.focusOn(side, true);
        hand.tap(Keys.Enter);
        hand.tap(Keys.Up);
        hand.tap(Keys.Enter);
        Assert.Equal(["side 1"], heard);
        Assert.True(side.showsFocus);
    }

    [Fact]
    public void A_group_of_buttons_limits_how_many_can_be_chosen()
    {
        var group = new ChoiceGroup { least = 2, most = 2 };
        var cards = new[] { "a", "b", "c" }.Select(text => new Button(text) { group = group }).ToArray();
        var hand = Some.stage(new Column { children = { cards[0], cards[1], cards[2] } });
        string chosen() => string.Concat(group.allChosen.Select(one => ((Button)one).text));

        hand.click(cards[1]);
        Assert.Equal((1, false), (group.missing, group.isComplete));
        hand.click(cards[0]);
        Assert.Equal(("ba", true), (chosen(), group.isComplete));
        hand.click(cards[2]);
        Assert.Equal("ac", chosen()); // one more than allowed: the first goes back
        hand.click(cards[2]);
        Assert.Equal(("a", 1), (chosen(), group.missing));
    }

    [Fact]
    public void Pictures_are_compared_with_a_tolerance()
    {
        string folder = Directory.CreateTempSubdirectory().FullName,
            stored = Path.Combine(folder, "old.png"),
            made = Path.Combine(folder, "new.png");
        byte[] pixels = [.. Enumerable.Range(0, 100 * 100 * 4).Select(i => (byte)(i % 4 == 3 ? 255 : 100))];
        Png.write(stored, 100, 100, pixels);
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = (byte)Math.Min(255, pixels[i] + 10);
        Png.write(made, 100, 100, pixels);
        Assert.True(PictureCheck.compare(stored, made).isSame);

        for (int i = 0; i < 400; i++)
            pixels[i] = 255;
        Png.write(made, 100, 100, pixels);
        var check = PictureCheck.compare(stored, made);
        Assert.Equal((false, .01f), (check.isSame, check.share));
        Assert.True(File.Exists(Path.Combine(folder, "new.difference.png")));
        Directory.Delete(folder, true);
    }
}
