namespace Orvane.Stage.Tests;

public class InputTests
{
    readonly List<string> heard = [];

    Node box(string name, float x, float y = 0) =>
        new()
        {
            name = name,
            size = new(100, 100),
            position = new(x, y),
            entered = () => heard.Add($"{name} entered"),
            left = () => heard.Add($"{name} left"),
            clicked = () => heard.Add($"{name} clicked"),
        };

    [Fact]
    public void Only_the_topmost_node_gets_a_click()
    {
        var below = box("below", 0);
        var above = box("above", 50);
        var hand = Some.stage(below, above);

        hand.click(below);
        Assert.Equal(["above entered", "above clicked"], heard);

        heard.Clear();
        above.enabled = false;
        hand.click(above);
        Assert.Empty(heard);

        above.touchable = false;
        hand.click(below);
        Assert.Equal(["above left", "below entered", "below clicked"], heard);
    }

    /// <summary>The second press of a double click is meant for what was there at first, not for what has appeared there since.</summary>
    [Theory]
    [InlineData("something covers it", .2f, "first")]
    [InlineData("it goes away", .2f, "first")]
    [InlineData("it stays", .2f, "first first")]
    [InlineData("it has a new text", .2f, "first")]
    [InlineData("something covers it", .6f, "first second")]
    [InlineData("something covers it, and the hand slips", .2f, "first")]
    [InlineData("something covers it, and the pointer moves", .2f, "first second")]
    [InlineData("its list is built again", .2f, "first row")]
    public void The_second_press_of_a_double_click_hits_only_the_same_control(string how, float later, string expected)
    {
        var list = new Column();
        var hand = Some.stage(button("second"), list);
        hand.click(list.add(button("first", change)));
        hand.run(later);
        if (how.EndsWith("moves") || how.EndsWith("slips"))
            hand.stage.pointer.moveTo(hand.stage.pointer.at + new Vector2(how.EndsWith("moves") ? 20 : 10));
        hand.stage.pointer.press();
        hand.stage.pointer.release();

        Assert.Equal(expected, string.Join(' ', heard));

        Button button(string name, Action? then = null) => new(name, () =>
            {
                heard.Add(name);
                then?.Invoke();
            }) { size = new(100) };

        void change()
        {
            if (how.StartsWith("something"))
                hand.stage.overlay.add(button("second"));
            else if (how == "it has a new text")
                ((Button)list.children[0]).text = "next";
            else if (how != "it stays")
                list.children.clear();
            if (how.StartsWith("its list"))
                list.add(button("row"));
        }
    }

    /// <summary>A user who presses something just when a screen opens has meant what was there before. What is visible behind the screen may
    /// now do something else. But a title that passes by itself is in the way of a user in a hurry.</summary>
    [Theory]
    [InlineData("click", "0.2 screen 0.2")]
    [InlineData("Return", "0.2 screen 0.2")]
    [InlineData("click behind", "0.2 map 0.2")]
    [InlineData("click on a title", "screen 0.2 screen 0.2")]
    public void What_is_pressed_just_when_a_screen_opens_does_nothing(string what, string expected)
    {
        var hand = Some.stage(box("map", 0));
        hand.run(1);
        var screen = what == "click on a title" ? new Title() : new Screen();
        if (what != "click behind")
            screen.add(new Button("End", () => heard.Add("screen")) { shortcut = Keys.Enter, size = new(200) });
        hand.stage.screens.push(screen);
        foreach (float seconds in (float[])[.2f, .2f])
        {
            hand.run(seconds);
            if (what == "Return")
                hand.stage.keyboard.tap(Keys.Enter);
            else
            {
                hand.stage.pointer.moveTo(new(50));
                hand.stage.pointer.press();
                hand.stage.pointer.release();
            }
            heard.Add($"{seconds}");
        }
        Assert.Equal(expected, string.Join(" ", heard.Where(word => !word.EndsWith("entered"))).Replace(" clicked", ""));
    }

    sealed class Title : Screen
    {
        public override bool isPassing => true;
    }

    /// <summary>Most people move the mouse or the pen a little during a click.</summary>
    [Theory]
    [InlineData(12, .1f, "clicked")]
    [InlineData(12, .8f, "dropped")]
    [InlineData(40, .1f, "dropped")]
    [InlineData(40, .1f, "dropped", true)]
    public void A_click_on_something_that_can_be_dragged_counts_although_the_hand_slips(
        float far,
        float seconds,
        string expected,
        bool isMovedBack = false
    )
    {
        var thing = new Node { size = new(100), clicked = () => heard.Add("clicked") };
        thing.dragged = () => new("a card");
        var table = new Node { stretch = Stretch.Both, children = { thing } };
        table.dropped = _ =>
        {
            heard.Add("dropped");
            return true;
        };
        var hand = Some.stage(table);
        hand.point(thing);
        hand.stage.pointer.press();
        hand.stage.pointer.moveTo(hand.stage.pointer.at + new Vector2(far, 0));
        Assert.NotNull(hand.stage.pointer.carried);
        if (isMovedBack)
            hand.point(thing);
        hand.run(seconds);
        hand.stage.pointer.release();
        Assert.Equal(expected, Assert.Single(heard));
    }

    [Theory]
    [InlineData(10, false, 1)]
    [InlineData(10, true, 0)]
    [InlineData(30, false, 0)]
    public void A_click_counts_if_the_hand_slips_just_off_the_button(float far, bool isCovered, int clicks)
    {
        var hand = Some.stage(box("button", 0));
        hand.stage.pointer.moveTo(new(98, 50));
        hand.stage.pointer.press();
        if (isCovered)
            hand.stage.overlay.add(box("cover", 0));
        hand.stage.pointer.moveTo(new(98 + far, 50));
        hand.run();
        hand.stage.pointer.release();
        Assert.Equal(clicks, heard.Count(word => word == "button clicked"));
    }

    [Fact]
    public void A_double_click_opens_a_list_of_choices_and_leaves_it_open()
    {
        var list = new DropDown(["red", "green"]);
        var hand = Some.stage(list);
        hand.click(list);
        hand.run(.1f);
        hand.stage.pointer.press();
        hand.stage.pointer.release();
        Assert.NotNull(hand.stage.popup);
        hand.run(.6f);
        hand.stage.pointer.press();
        Assert.Null(hand.stage.popup);
    }

    [Theory, InlineData(.1f, true), InlineData(.6f, false)]
    public void A_second_click_cancels_a_choice_unless_it_belongs_to_a_double_click(float later, bool isChosen)
    {
        foreach (
            var control in new Control[]
            {
                new Button("Fire", () => { }) { group = new ChoiceGroup { most = 2 } },
                new Toggle("Fog"),
            }
        )
        {
            var hand = Some.stage(control);
            hand.click(control);
            hand.run(later);
            hand.stage.pointer.press();
            hand.stage.pointer.release();
            Assert.Equal(isChosen, control.chosen);
        }
    }

    [Fact]
    public void A_node_that_vanishes_under_the_pointer_counts_as_left()
    {
        var node = box("flag", 0);
        var hand = Some.stage(node);
        hand.point(node);
        node.visible = false;
        hand.run();
        Assert.Equal(["flag entered", "flag left"], heard);
    }

    [Theory]
    [InlineData("taken", "target dropped, source ended True")]
    [InlineData("refused", "target dropped, source ended False")]
    [InlineData("beside", "source ended False")]
    [InlineData("escape", "source ended False")]
    [InlineData("right button", "source ended False")]
    [InlineData("source gone", "source ended False")]
    public void A_drop_is_reported_first_to_its_target_and_then_to_its_source(string how, string expected)
    {
        var source = new Node { size = new(50), position = new(0, 0) };
        var target = new Node { size = new(200), position = new(400, 0) };
        source.dragged = () =>
            new("three units")
            {
                ghost = new() { size = new(30) },
                ended = drag => heard.Add($"source ended {drag.wasDropped}"),
            };
        target.accepts = drag => drag.load is string;
        target.dropped = _ =>
        {
            heard.Add("target dropped");
            return how != "refused";
        };
        var hand = Some.stage(source, target);

        hand.point(source);
        hand.stage.pointer.press();
        hand.stage.pointer.moveTo(target.windowCenter);
        Assert.Equal(target, hand.stage.pointer.carried!.target);
        Assert.Single(hand.stage.overlay.children);
        if (how == "beside")
            hand.stage.pointer.moveTo(new(900, 800));
        if (how == "escape")
            hand.tap(Keys.Escape);
        if (how == "right button")
            hand.stage.pointer.press(PointerButton.Right);
        if (how == "source gone")
            source.remove();
        hand.run();
        hand.stage.pointer.release();
        hand.run();

        Assert.Equal(expected, string.Join(", ", heard));
        Assert.Empty(hand.stage.overlay.children);
    }

    [Fact]
    public void A_key_press_acts_only_on_the_topmost_control_that_uses_it()
    {
        var hand = Some.stage(new Button("End turn", () => heard.Add("end turn")) { shortcut = Keys.Enter });
        var name = new TextField { width = 200 };
        var question = hand.stage.screens.push(new Question { children = { new Column { children = { name } } } });
        question.add(new Button("Yes", () =>
            {
                heard.Add("yes");
                question.close();
            }) { shortcut = Keys.Enter, position = new(0, 90) });
        hand.run();

        hand.click(name);
        hand.tap(Keys.Space);
        hand.tap(Keys.Enter);
        Assert.Empty(heard);
        Assert.False(hand.stage.keyboard.isHeld(Keys.W));

        hand.stage.keyboard.focusOn(null);
        hand.tap(Keys.F5);
        hand.tap(Keys.Enter);
        Assert.Equal(["yes"], heard);
        hand.tap(Keys.Enter);
        Assert.Equal(["yes", "end turn"], heard);

        hand.stage.keyboard.press(Keys.W);
        Assert.True(hand.stage.keyboard.isHeld(Keys.W));

        // On a French keyboard, minus is on the key of 6.
        hand.stage.keyboard.press(Keys.D6);
        hand.type("-");
        Assert.True(hand.stage.keyboard.isHeld(Keys.OemMinus));
        hand.stage.keyboard.release(Keys.D6);
        Assert.False(hand.stage.keyboard.isHeld(Keys.OemMinus));

        // A key that opens a text field must not type its letter into it.
        var console = new TextField();
        hand.stage.screens.push(
            new Screen
            {
                children =
                {
                    console,
                    new Button("Write", () => hand.stage.keyboard.focusOn(console)) { shortcut = Keys.C },
                },
            }
        );
        hand.stage.keyboard.press(Keys.C);
        hand.type("c");
        hand.type("help");
        Assert.Equal("help", console.text);
    }

    sealed class Question : ModalScreen;

    [Fact]
    public void Keys_can_reach_every_control_and_show_the_focus()
    {
        var list = new Column();
        for (int i = 0; i < 9; i++)
            list.add(new Choice($"row {i}"));
        var view = new ScrollView(list) { size = new(200, 100) };
        var left = new Button("left", () => heard.Add("left")) { position = new(0, 200) };
        var right = new Button("right", () => heard.Add("right")) { position = new(300, 200) };
        var hand = Some.stage(view, left, right);

        hand.tap(Keys.Tab);
        Assert.True(list.children[0].showsFocus);
        for (int i = 0; i < 8; i++)
            hand.tap(Keys.Down);
        Assert.True(list.children[8].showsFocus);
        Assert.Equal(view.farthest, view.offset);
        hand.tap(Keys.Down);
        hand.tap(Keys.Right);
        hand.tap(Keys.Space);
        hand.tap(Keys.Tab, shift: true);
        hand.tap(Keys.Enter);
        Assert.Equal(["right", "left"], heard);
    }

    [Fact]
    public void Rows_can_be_moved_from_list_to_list_by_keys_alone()
    {
        Column sale = new(),
            bought = new();
        Choice row(int number)
        {
            var row = new Choice($"unit {number}") { height = 40 };
            // Rebuilds the list, as screens often do.
            row.clicked = () =>
            {
                var left = sale.children.Except([row]).ToArray();
                sale.children.clear();
                sale.children.Add(left);
                bought.add(row);
            };
            return row;
        }
        sale.children.Add(Enumerable.Range(0, 12).Select(row));
        var view = new ScrollView(sale) { size = new(200, 200) };
        var end = new Button("End", () => heard.Add("end")) { shortcut = Keys.Enter, position = new(0, 210) };
        var hand = Some.stage(view, new ScrollView(bought) { size = new(200, 200), position = new(300, 0) }, end);
        string focused() => hand.stage.keyboard.focus is Control { children: [Label label, ..] } ? label.text : "none";

        hand.tap(Keys.Tab);
        hand.tap(Keys.Down);
        for (int i = 0; i < 3; i++)
            hand.tap(Keys.Enter);
        Assert.Equal(["unit 1", "unit 2", "unit 3"], bought.children.Select(one => ((Label)one.children[0]).text));
        Assert.Equal("unit 4", focused());

        // From below the list, Up leads to the last visible row, not to one that is scrolled away.
        end.shortcut = null;
        hand.stage.keyboard.focusOn(end, true);
        hand.tap(Keys.Up);
        Assert.Equal("unit 7", focused());
        hand.tap(Keys.End);
        Assert.Equal(("unit 11", view.farthest), (focused(), view.offset));
        hand.tap(Keys.PageUp);
        hand.tap(Keys.Home);
        Assert.Equal(("unit 0", Vector2.Zero), (focused(), view.offset));

        // A hidden window must not react to keys.
        end.shortcut = Keys.Enter;
        view.touchable = end.touchable = false;
        hand.run();
        hand.tap(Keys.Enter);
        Assert.Equal((3, 0), (bought.children.Count, heard.Count));
        view.touchable = end.touchable = true;

        // If the chosen action is no longer possible, the key must not go to another button.
        sale.children[0].enabled = false;
        hand.tap(Keys.Enter);
        Assert.Empty(heard);
    }

    [Fact]
    public void A_list_scrolls_while_something_is_dragged_to_its_end()
    {
        var rows = new Column
        {
            children =
            {
                Enumerable
                    .Range(0, 30)
                    .Select(i => new Choice($"row {i}")
                    {
                        height = 40,
                        dropped = _ =>
                        {
                            heard.Add($"row {i}");
                            return true;
                        },
                    }),
            },
        };
        var list = new ScrollView(rows) { size = new(200, 400), position = new(300, 0) };
        var source = new Node { size = new(50), dragged = () => new("a unit") };
        var hand = Some.stage(source, list);
        hand.point(source);
        hand.stage.pointer.press();
        hand.stage.pointer.moveTo(list.windowPoint(new(50, 390)));
        hand.run(3);
        hand.stage.pointer.release();
        Assert.Equal(list.farthest, list.offset);
        Assert.Equal(["row 29"], heard);
    }

    [Fact]
    public void A_tip_appears_after_a_moment_and_disappears_with_a_click()
    {
        var node = new Node
        {
            size = new(100),
            tip = "Cuts the <b>supply</b>",
            anchor = Anchor.bottomRight,
        };
        var hand = Some.stage(node);
        hand.point(node);
        hand.run(.3f);
        Assert.Empty(hand.stage.overlay.children);
        hand.run(.4f);
        var tip = Assert.Single(hand.stage.overlay.children);
        Assert.True(tip.windowPoint(tip.size).Y <= 900);
        hand.click(node);
        Assert.Empty(hand.stage.overlay.children);
        // After a press the player knows the control, and something else may be there by now.
        hand.run(2);
        Assert.Empty(hand.stage.overlay.children);
        hand.stage.pointer.moveTo(node.windowCenter + Vector2.One);
        hand.run(1);
        Assert.Single(hand.stage.overlay.children);
        node.parent!.children.Add(
            new Node
            {
                size = new(100),
                tip = "Has come by itself",
                anchor = Anchor.bottomRight,
            }
        );
        hand.run(2);
        Assert.Empty(hand.stage.overlay.children);
    }

    /// <summary>Near the lower edge a tip opens above its control, where the next button may be.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_tip_hides_no_button_and_no_instruction(bool isButton)
    {
        var node = new Node
        {
            size = new(200, 60),
            tip = "Digs in. Attackers are weaker against this stack until it leaves the region.",
            position = new(600, 800),
        };
        Node above = isButton ? new Button("Close", () => { }) : new Label("Drag it from here to a region.") { isInstruction = true };
        above.position = new(720, 760);
        var hand = Some.stage(node, above);
        hand.point(node);
        hand.run(1);
        var tip = Assert.Single(hand.stage.overlay.children);
        Assert.False(area(tip).meets(area(above)));
        Assert.False(area(tip).meets(area(node)));
    }

    static Rect area(Node node) => new(node.windowPoint(Vector2.Zero), node.size);

    [Fact]
    public void The_tip_of_a_menu_entry_covers_no_other_entry()
    {
        Button[] entries = [.. Enumerable.Range(0, 5).Select(_ => new Button("Entry") { size = new(300, 44), tip = "Nothing there yet" })];
        var hand = Some.stage(new Column { position = new(60, 600), children = { entries } });
        hand.point(entries[3]);
        hand.run(1);
        var tip = area(Assert.Single(hand.stage.overlay.children));
        Assert.Equal([], entries.Where(entry => area(entry).meets(tip)));
        Assert.Equal(entries[3].windowCenter.Y, tip.center.Y, 1f);
    }

    /// <summary>Beside the node there would be room only for the upper part of the tip.</summary>
    [Fact]
    public void A_high_tip_is_never_cut_off()
    {
        var card = new Node
        {
            size = new(100),
            position = new(700, 780),
            tipContent = () => new Node { size = new(200, 300) },
        };
        var hand = Some.stage(card, new Button("Fire", () => { }) { size = new(900, 350), position = new(300, 300) });
        hand.point(card);
        hand.run(1);
        Assert.True(area(Assert.Single(hand.stage.overlay.children)).bottom <= 900);
    }

    /// <summary>A dropped card is under the pointer, but the player has just read it.</summary>
    [Fact]
    public void No_tip_appears_after_a_drop_until_the_pointer_moves()
    {
        var source = new Node { size = new(50), dragged = () => new("a card") };
        var place = new Node
        {
            size = new(100),
            anchor = Anchor.center,
            tip = "The card again, large",
            accepts = _ => true,
        };
        var hand = Some.stage(source, place);
        hand.point(source);
        hand.stage.pointer.press();
        hand.stage.pointer.moveTo(place.windowCenter);
        hand.stage.pointer.release();
        hand.run(3);
        Assert.Empty(hand.stage.overlay.children);
        hand.stage.pointer.moveTo(place.windowCenter + Vector2.One);
        hand.run(1);
        Assert.Single(hand.stage.overlay.children);
    }
}
