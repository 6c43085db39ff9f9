namespace Orvane.Stage.Tests;

public class LayoutTests
{
    [Fact]
    public void A_rotated_and_scaled_node_is_clicked_where_it_is_drawn()
    {
        var turned = new Node
        {
            size = new(100, 20),
            position = new(200, 200),
            rotation = 90,
            scale = new(2, 1),
            solid = true,
        };
        var corner = new Node
        {
            size = new(40, 30),
            anchor = Anchor.bottomRight,
            position = new(-16, -16),
            solid = true,
        };
        var hand = Some.stage(turned, corner);
        hand.stage.resize(800, 450);
        hand.run();

        // Each unit is half a pixel here. The turned strip is upright around its centre.
        Assert.Equal(new Vector2(125, 105), turned.windowCenter);
        Assert.Equal(turned, hand.stage.hit(new(125, 60)));
        Assert.NotEqual(turned, hand.stage.hit(new(150, 105)));
        Assert.Equal(new Vector2(800 - 18, 450 - 15.5f), corner.windowCenter);

        var card = turned.add(new Node { size = new(10) });
        hand.run();
        card.position += card.wayTo(corner);
        Assert.Equal(0, Vector2.Distance(corner.windowCenter, card.windowCenter), 2);
    }

    [Fact]
    public void A_row_shares_its_free_width_and_ignores_hidden_nodes()
    {
        Node first = new() { size = new(50, 20) },
            wide =
                new()
                {
                    stretch = Stretch.Width,
                    weight = 2,
                    height = 10,
                };
        Node narrow = new() { stretch = Stretch.Both },
            last = new() { size = new(30, 40) };
        var row = new Row
        {
            width = 400,
            gap = 10,
            padding = 10,
            children = { first, wide, narrow, last },
        };
        var hand = Some.stage(row);

        Assert.Equal(new Vector2(400, 60), row.size);
        Assert.Equal(new Vector2(180, 10), wide.size);
        Assert.Equal(new Vector2(90, 40), narrow.size);
        Assert.Equal(new Vector2(35, 30), first.windowCenter);

        last.visible = false;
        hand.run();
        Assert.Equal(400 - 20 - 50 - 20, wide.size.X + narrow.size.X, 3);
        Assert.Equal(40, row.size.Y);
    }

    [Fact]
    public void A_long_name_beside_an_icon_stays_in_its_row()
    {
        var name = new Label("Go to Stann Heights, Stann Fort") { overflow = Overflow.Shrink };
        Some.stage(
            new Row
            {
                width = 240,
                gap = 8,
                children =
                {
                    new Node { size = new(22) },
                    name,
                },
            }
        );
        Assert.InRange(name.size.X, 190, 210);
    }

    [Fact]
    public void A_panel_grows_with_its_wrapped_text()
    {
        var text = new Label("The army stands before the gates and waits for the guns.") { wrap = true };
        var below = new Node { size = new(10, 10) };
        var panel = new Column
        {
            width = 200,
            padding = 20,
            gap = 8,
            children = { text, below },
        };
        var hand = Some.stage(panel);
        float line = text.size.Y / text.lineCount;

        Assert.InRange(text.lineCount, 3, 4);
        Assert.True(text.size.X <= 160);
        Assert.Equal(40 + text.size.Y + 8 + 10, panel.size.Y, 3);

        text.text = "Short.";
        hand.run();
        Assert.Equal(40 + line + 8 + 10, panel.size.Y, 3);
    }

    [Theory]
    [InlineData(3, false, 3)]
    [InlineData(0, false, 4)]
    [InlineData(2, true, 2)]
    public void A_grid_has_the_right_number_of_columns(int columns, bool ownWidths, int expected)
    {
        var grid = new Grid
        {
            columns = columns,
            ownWidths = ownWidths,
            gap = new(10, 5),
            width = 200,
        };
        for (int i = 0; i < 7; i++)
            grid.add(new Node { size = new(i == 0 ? 40 : 30, 20), solid = true });
        Some.stage(grid);

        var firstRow = grid.children.Where(child => child.windowCenter.Y < 20).ToArray();
        Assert.Equal(expected, firstRow.Length);
        Assert.Equal(ownWidths ? 40 + 10 + 15 : 50 + 15, firstRow[1].windowCenter.X);
        Assert.Equal((7 + expected - 1) / expected * 25 - 5, grid.size.Y);
    }

    [Fact]
    public void Only_the_visible_rows_of_a_list_are_drawn()
    {
        var rows = new Column();
        for (int i = 0; i < 1000; i++)
            rows.add(new Label($"row {i}"));
        var list = new ScrollView(rows) { size = new(200, 100), alpha = .5f };
        var hand = Some.stage(list);
        list.reveal(rows.children[500]);
        hand.run();

        var notes = new Notebook();
        hand.stage.draw(notes);
        Assert.InRange(notes.texts.Count, 4, 7);
        Assert.Contains("row 500", notes.texts);
        Assert.Equal(["0.5 200 x 100", "end"], notes.groups);
    }
}
