using System.Numerics;
using System.Text;

namespace Orvane.Rules.Tests;

public class DataFileTests
{
    [Fact]
    public void A_record_is_written_on_one_line_of_plain_ascii()
    {
        var id = new Guid("3F2A9C01-0000-4000-8000-00000000ABCD");
        var record = new Dictionary<string, object?>
        {
            ["a"] = 1,
            ["b"] = 2.5,
            ["c"] = "é",
            ["d"] = true,
            ["e"] = null,
            ["f"] = new List<int> { 1, 2 },
            ["g"] = DomainType.Land,
            ["h"] = id,
            ["i"] = "a\n\"/\\\u0001",
            ["j"] = new Dictionary<Guid, Guid> { [id] = id },
            ["k"] = 'x',
        };

        Assert.Equal(
            """{"a":1,"b":2.5,"c":"\u00e9","d":true,"e":null,"f":[1,2],"g":"Land","""
                + $$""" "h":"{{id}}","i":"a\n\"/\\\u0001","j":{"{{id}}":"{{id}}"},"k":"x"}""".TrimStart(),
            ParserUtil.encode(record)
        );
    }

    [Theory]
    [InlineData(1.0f, "1")]
    [InlineData(0.1f, "0.1")]
    [InlineData(0.00001f, "1E-05")]
    [InlineData(1e7f, "1E+07")]
    [InlineData(0.123456789f, "0.123456791")]
    [InlineData(-0.0f, "0")]
    [InlineData(float.NaN, "0")]
    [InlineData(1e15, "1E+15")]
    [InlineData(1.0 / 3, "0.33333333333333331")]
    public void Numbers_are_written_in_their_shortest_exact_form(object value, string text) =>
        Assert.Equal($$"""{"n":{{text}}}""", ParserUtil.encode(new() { ["n"] = value }));

    [Fact]
    public void Written_records_are_read_back_unchanged()
    {
        var record = new Dictionary<string, object?>
        {
            ["text"] = "Köln \U0001F3F0 \ud83d",
            ["whole"] = 2L,
            ["broken"] = 2.25,
            ["list"] = new List<object?> { "x", null, 1L },
            ["inner"] = new Dictionary<string, object?> { ["z"] = 1L, ["a"] = 2L },
        };

        var back = read(ParserUtil.encode(record));

        Assert.Equal("Köln \U0001F3F0 \uFFFD", back["text"]); // half a character would make the whole file unreadable
        Assert.Equal(ParserUtil.encode(back), ParserUtil.encode(read(ParserUtil.encode(back))));
        Assert.Equal(["z", "a"], ((Dictionary<string, object?>)back["inner"]!).Keys);
        Assert.IsType<double>(read("""{"n":2.0}""")["n"]);
        Assert.IsType<long>(read("""{"n":2}""")["n"]);
        Assert.Equal(2L, read("""{"n":1,"n":2}""")["n"]);
    }

    [Theory]
    [InlineData("")]
    [InlineData("[1]")]
    [InlineData("7")]
    [InlineData("{\"a\":1")]
    [InlineData("{\"a\":1}}")]
    public void A_text_that_is_not_a_JSON_object_is_read_as_null(string text) => Assert.Null(ParserUtil.load(Encoding.UTF8.GetBytes(text)));

    [Fact]
    public void Getters_convert_a_value_or_return_the_default()
    {
        var dict = read(
            """
            {"half":2.5,"odd":3.5,"big":3000000000,"none":null,"huge":1E+30,"text":"1.5","yes":"TRUE","minus":-1,
             "id":"{3F2A9C01-0000-4000-8000-00000000ABCD}",
             "mixed":[1,2.0,3],"wide":[4294967297],"point":{"x":1},"holes":["a",null],"ids":["x"]}
            """
        );

        Assert.Equal(2, ParserUtil.getInt32FromDict(dict, "half", 9));
        Assert.Equal(4, ParserUtil.getInt32FromDict(dict, "odd", 9));
        Assert.Equal(9, ParserUtil.getInt32FromDict(dict, "big", 9));
        Assert.Equal(0, ParserUtil.getInt32FromDict(dict, "none", 9));
        Assert.Equal(9, ParserUtil.getInt32FromDict(dict, "text", 9));
        Assert.Equal(9u, ParserUtil.getUInt32FromDict(dict, "minus", 9));
        Assert.Equal(1.5f, ParserUtil.getFloatFromDict(dict, "text", 9));
        Assert.Equal(9, ParserUtil.getFloatFromDict(dict, "huge", 9));
        Assert.True(ParserUtil.getBooleanFromDict(dict, "yes", false));
        Assert.Equal("2.5", ParserUtil.getStringFromDict(dict, "half", ""));
        Assert.Equal("", ParserUtil.getStringFromDict(dict, "none", "x"));
        Assert.Equal("3f2a9c01-0000-4000-8000-00000000abcd", ParserUtil.getGuidFromDict(dict, "id", Guid.Empty).ToString());
        Assert.Null(ParserUtil.getIntListFromDict(dict, "mixed"));
        Assert.Equal([1], ParserUtil.getIntListFromDict(dict, "wide")!);
        Assert.Equal(Vector3.UnitX, ParserUtil.getVector3FromDict(dict, "point", Vector3.One));
        Assert.Equal(new Vector2(1, 5), ParserUtil.getVector2FromDict((Dictionary<string, object?>)dict["point"]!, new(4, 5)));
        Assert.Null(ParserUtil.getStringListFromDict(dict, "holes"));
        Assert.Null(ParserUtil.getGuidListFromDict(dict, "ids"));
        Assert.Null(ParserUtil.getFromDict<List<object?>>(dict, "point"));
        Assert.Equal(9, ParserUtil.getInt32FromDict(null, "half", 9));
    }

    [Fact]
    public void A_save_that_fails_leaves_the_old_file()
    {
        using var folder = Some.folder();
        string file = folder.file("a/units.json");
        Assert.True(ParserUtil.save(new() { ["n"] = 1 }, file, force: false));
        Assert.Throws<FileExistsException>(() => ParserUtil.save(new() { ["n"] = 2 }, file, force: false));

        Debugger.divert((_, _) => { });
        Directory.CreateDirectory(file + ".new"); // the new file cannot be written now
        Assert.False(ParserUtil.save(new() { ["n"] = 3 }, file, force: true));

        Assert.Equal("""{"n":1}""", File.ReadAllText(file));
    }

    [Fact]
    public void Reading_a_damaged_file_never_throws_an_exception()
    {
        byte[] good = Encoding.UTF8.GetBytes(
            """{"units":[{"id":"3f2a9c01-0000-4000-8000-00000000abcd","steps":2,"x":1.5E-3,"s":"\ud83c\udff0\n","b":true,"n":null}]}"""
        );
        var chance = new RandomGenerator(7);
        for (int i = 0; i < 10_000; i++)
        {
            byte[] bad = good[..chance.range(1, good.Length)];
            for (int n = chance.range(0, 3); n > 0; n--)
                bad[chance.range(0, bad.Length - 1)] = (byte)chance.range(0, 255);
            ParserUtil.load(bad);
        }
    }

    static Dictionary<string, object?> read(string text) => ParserUtil.load(Encoding.UTF8.GetBytes(text))!;
}
