namespace Orvane.Rules.Tests;

public class TextTests
{
    [Fact]
    public void A_table_of_texts_is_read_in_the_chosen_language()
    {
        using var folder = Some.folder();
        string file = folder.file(
            "localization.csv",
            """"
            KEY;French;English

            Title_1;Bonjour;Hello
            // a comment;x;y
            Short;seul;
            Lines;a\nb;c\nd
            Quoted;"un; ""deux""";"one; ""two""
            three"
            Title_2;;Only here
            Title_1;Salut;Hi
            """"
        );

        var english = new LocalizeManager(SystemLanguage.English, file);
        Assert.Equal(
            ["Hi", "Short", "c\nd", "one; \"two\"\nthree", "Only here"],
            new[] { "Title_1", "Short", "Lines", "Quoted", "Title_2" }.Select(english.strFor)
        );
        Assert.Equal([SystemLanguage.French, SystemLanguage.English], english.availableLanguages!);

        // The file has no German column, so the first language is used.
        Assert.Equal("un; \"deux\"", new LocalizeManager(SystemLanguage.German, file).strFor("Quoted"));

        english.shiftCurrentLocale(reverse: true);
        Assert.Equal("Salut", english.strFor("Title_1"));
    }

    [Theory]
    [InlineData("LANG;French\nk;oui", "oui")]
    [InlineData("Key;French;English\nk;oui;yes", "k")]
    [InlineData("KEY;Latin;English\nk;ita;yes", "yes")]
    [InlineData("KEY\nk", "k")]
    [InlineData("", "k")]
    public void The_header_of_a_table_decides_which_column_is_read(string table, string text)
    {
        using var folder = Some.folder();
        Assert.Equal(text, new LocalizeManager(SystemLanguage.French, folder.file("t.csv", table)).strFor("k"));
    }

    [Fact]
    public void A_scenario_never_shows_the_texts_of_the_last_one()
    {
        using var folder = Some.folder();
        GM.seat(new ScenarioController());
        var texts = new LocalizeManager(SystemLanguage.English, folder.file("all.csv", "KEY;English\nboth;of the program"));
        LocalizeManager.seat(texts);

        Assert.True(texts.loadLocalLocalizedStrings(folder.file("one.csv", "KEY;English\ntown;{b}Marrow{/b}§\nboth;of the scenario")));
        Assert.Equal("<b>Marrow</b>\n", L.str("town"));
        Assert.Equal("of the program", L.str("both"));

        Assert.False(texts.loadLocalLocalizedStrings(folder.file("missing.csv")));
        Assert.Equal("town", L.str("town"));
        Assert.Equal("#MissingKey# ()", L.str(""));
    }

    [Theory]
    [InlineData("{0} of {1}", "3 of 7")]
    [InlineData("{0} of {2}", "{0} of {2}")]
    [InlineData("{0 of {1}", "{0 of {1}")]
    public void A_text_with_a_faulty_placeholder_is_shown_unchanged(string text, string shown) => Assert.Equal(shown, L.str(text, 3, 7));

    [Theory]
    [InlineData(SystemLanguage.English, "15,000", false)]
    [InlineData(SystemLanguage.French, "15\u00A0000", true)]
    public void Large_numbers_and_plurals_follow_the_language(SystemLanguage language, string large, bool isNothingOne)
    {
        using var folder = Some.folder();
        LocalizeManager.seat(new(language, folder.file("all.csv", "KEY;English;French")));
        Assert.Equal(large, L.number(15000, L.whole));
        Assert.Equal((isNothingOne, true, false), (L.isOne(0), L.isOne(1), L.isOne(2)));
    }

    [Fact]
    public void Markup_and_colours_are_read_correctly()
    {
        Assert.Equal("<color=red>x</color>{pink}", TextParserUtil.parse("{red}x{/red}{pink}"));
        foreach (int value in Enumerable.Range(0, 256))
            Assert.Equal(new Colour(value / 255f, 0, 0), ConvertUtil.HexToColor($"#{value:X2}0000"));
    }

    [Fact]
    public void The_language_of_the_system_is_understood() =>
        Assert.Equal(
            [SystemLanguage.French, SystemLanguage.Norwegian, SystemLanguage.English, SystemLanguage.English],
            new[] { "fr_CA.UTF-8", "nn-NO", "C", "" }.Select(Languages.spokenIn)
        );

    [Theory]
    [InlineData(SystemLanguage.English, "2.5")]
    [InlineData(SystemLanguage.French, "2,5")]
    public void Decimal_numbers_follow_the_language(SystemLanguage language, string written)
    {
        LocalizeManager.seat(new(language));
        Assert.Equal(written, L.number(2.5));
    }
}
