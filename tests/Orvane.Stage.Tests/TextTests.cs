using System.Buffers.Binary;

namespace Orvane.Stage.Tests;

public class TextTests
{
    static readonly Font plain = new(16);

    static string styles(string text) =>
        string.Join(
            "|",
            Markup
                .read(text, plain, ColorNames.usual())
                .Select(piece =>
                    piece.text.Replace("\n", "/")
                    + (piece.font.weight > FontWeight.Regular ? " b" : "")
                    + (piece.font.italic ? " i" : "")
                    + (piece.font.size != 16 ? $" {piece.font.size}" : "")
                    + (piece.color is { } color ? $" #{color.R:X2}{color.G:X2}{color.B:X2}{color.A:X2}" : "")
                )
        );

    [Theory]
    [InlineData("Größe é", "Größe é")]
    [InlineData("a<b>b<i>c</i></b>d", "a|b b|c b i|d")]
    [InlineData("a<b>b<i>c</b>d</i>e", "a|b b|c b i|d i|e")]
    [InlineData("<color=red>3 <color=#11223344>hits</color> of</color> 5", "3  #FF0000FF|hits #11223344| of #FF0000FF| 5")]
    [InlineData("<size=20>big<size=50%>half", "big 20|half 10")]
    [InlineData("1 < 2 {0} } <x> </x> <color=pink> <size=x>", "1 < 2 {0} } <x> </x> <color=pink> <size=x>")]
    [InlineData("a<icon=Icons/gold.png><icon=../b.png><icon=//host/c.png>", "a|<icon=../b.png><icon=//host/c.png>")]
    [InlineData("end <", "end <")]
    [InlineData("a<br>b</b>c", "a|/|b|c")]
    public void Valid_tags_become_styles_and_all_other_text_stays(string text, string expected) => Assert.Equal(expected, styles(text));

    /// <summary>The name of an icon may lead to any file, but a text itself must not name a path outside the assets.</summary>
    [Fact]
    public void Texts_can_name_icons_but_no_paths_outside_the_assets()
    {
        Album album = new();
        Markup.read("<icon=gold> 3, <icon=Icons/star.png><icon=/etc/secret.png>", plain, ColorNames.usual(), album, name =>
            $"/wars/{name}.png"
        );
        Assert.Equal(["/wars/gold.png", "Icons/star.png"], album.asked);
    }

    sealed class Album : IPictures
    {
        public List<string> asked { get; } = [];

        public Picture? get(string path)
        {
            asked.Add(path);
            return null;
        }
    }

    /// <summary>Missing letters come from a font of the system, even if its file contains several fonts.</summary>
    [Fact]
    public void Letters_that_the_font_lacks_come_from_a_system_font()
    {
        byte[] font = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "fonts", "OpenSans-Regular.ttf"));
        byte[] collection = [.. "ttcf"u8, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 16, .. font];
        for (int table = 0; table < font[5]; table++)
        {
            var place = collection.AsSpan(16 + 12 + 16 * table + 8, 4);
            BinaryPrimitives.WriteUInt32BigEndian(place, BinaryPrimitives.ReadUInt32BigEndian(place) + 16);
        }
        string folder = Directory.CreateTempSubdirectory("orvane").FullName;
        try
        {
            File.WriteAllText(Path.Combine(folder, "msyh.ttf"), "no font");
            File.WriteAllBytes(Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "more")).FullName, "msyh.ttc"), collection);
            var spare = new SpareFonts([folder, Path.Combine(folder, "gone")]);
            Assert.Equal(new Typeface(font).advance(new('W')), spare.with(new('W'))!.advance(new('W')));
            Assert.Null(spare.with(new(0xE123)));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Theory]
    [InlineData("one two three", 70, "one two/three")]
    [InlineData("one two  ", 70, "one two")]
    [InlineData("one\n\ntwo", 500, "one//two")]
    [InlineData("in <b>Velm</b>, then", 60, "in/Velm,/then")]
    [InlineData("Unterseebootabwehr", 60, "Unterse/eboota/bwehr")]
    [InlineData("north-west", 50, "north-/west")]
    public void Lines_break_between_words(string text, float room, string expected)
    {
        var laid = new TextLayout(Markup.read(text, plain, ColorNames.usual()), new Fonts(), room);
        var lines = Enumerable
            .Range(0, laid.lineCount)
            .Select(line => string.Concat(laid.all.Where(run => run.line == line).Select(run => run.text)).TrimEnd());
        Assert.Equal(expected, string.Join("/", lines));
        Assert.True(laid.size.X <= room + .1f);

        // In a room that is exactly as wide as the text, it must break in the same way.
        Assert.Equal(laid.lineCount, new TextLayout(Markup.read(text, plain, ColorNames.usual()), new Fonts(), laid.size.X).lineCount);
    }

    /// <summary>Texts from a mail or a downloaded scenario may be made to stop the game.</summary>
    [Theory]
    [InlineData(float.PositiveInfinity)]
    [InlineData(300)]
    public void Thousands_of_tags_in_one_word_are_measured_once(float room)
    {
        const int tags = 2000;
        CountingMeasure measure = new();
        _ = new TextLayout(Markup.read(string.Concat(Enumerable.Repeat("<b>x", tags)), plain, ColorNames.usual()), measure, room);
        Assert.InRange(measure.times, tags, 100 * tags);
    }

    sealed class CountingMeasure : ITextMeasure
    {
        public int times { get; private set; }

        public float width(ReadOnlySpan<char> text, Font font)
        {
            times++;
            return 8 * text.Length;
        }

        public float advance(System.Text.Rune letter, Font font) => 8;

        public float ascent(Font font) => 12;

        public float descent(Font font) => 4;
    }

    [Theory]
    [InlineData(Overflow.Cut)]
    [InlineData(Overflow.Shrink)]
    public void A_text_that_is_too_long_is_cut_or_shrunk(Overflow overflow)
    {
        var label = new Label("Weiträumige <b>Umfassungsbewegung</b>") { overflow = overflow, maxWidth = 160 };
        var hand = Some.stage(label);
        var notes = new Notebook();
        hand.stage.draw(notes);
        Assert.InRange(label.size.X, 100, 160);
        Assert.Equal(overflow == Overflow.Cut, string.Concat(notes.texts).EndsWith('…'));
        Assert.Equal(overflow == Overflow.Cut, label.isCut);
        label.maxWidth = 400;
        hand.run();
        Assert.False(label.isCut);

        (label.maxWidth, label.wrap, label.mostLines) = (100, true, 2);
        hand.run();
        Assert.Equal((2, true), (label.lineCount, label.isCut));
    }

    /// <summary>Beside the scroll bar there is less room for a text than without it.</summary>
    [Fact]
    public void A_text_in_a_list_keeps_its_lines_when_the_size_of_the_window_changes()
    {
        var text = new Label(string.Join(' ', Enumerable.Range(1, 200))) { wrap = true };
        var hand = Some.stage(
            new Column
            {
                width = 200,
                children =
                {
                    new ScrollView(text) { stretch = Stretch.Width, maxHeight = 90 },
                },
            }
        );
        var before = lines();
        hand.stage.resize(1280, 1024);
        hand.run();
        Assert.Equal(before, lines());

        List<string> lines()
        {
            Notebook painter = new();
            hand.stage.draw(painter);
            return painter.texts;
        }
    }

    [Fact]
    public void A_text_field_can_be_edited_by_keys()
    {
        var field = new TextField("Spring push")
        {
            width = 300,
            longest = 14,
            allows = letter => letter != '/',
        };
        var hand = Some.stage(field);
        hand.stage.keyboard.focusOn(field);

        hand.type("é/\b!");
        Assert.Equal("Spring pushé!", field.text);
        hand.tap(Keys.Back);
        hand.tap(Keys.Left, control: true, shift: true);
        Assert.Equal("pushé", field.selected);
        hand.tap(Keys.X, control: true);
        hand.tap(Keys.Home);
        hand.tap(Keys.V, control: true);
        hand.type(" to the Marrow");
        Assert.Equal("pushé tSpring ", field.text);
    }

    /// <summary>Players double-click a number to replace it.</summary>
    [Fact]
    public void A_double_click_selects_a_word_even_if_the_pointer_slips()
    {
        var field = new TextField("Turn 25") { width = 300 };
        var hand = Some.stage(field);
        hand.stage.pointer.moveTo(field.windowPoint(new(56, 10)));
        hand.stage.pointer.press();
        hand.stage.pointer.release();
        hand.stage.pointer.press();
        hand.stage.pointer.moveTo(hand.stage.pointer.at - new Vector2(9, 0));
        hand.stage.pointer.release();
        hand.type("1");
        Assert.Equal("Turn 1", field.text);
    }
}
