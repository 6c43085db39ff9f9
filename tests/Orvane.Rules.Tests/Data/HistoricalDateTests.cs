using static Orvane.Rules.HistoricalDate.HistoricalDateEraType;

namespace Orvane.Rules.Tests;

public class HistoricalDateTests
{
    [Fact]
    public void The_year_1_BC_is_followed_by_1_AD()
    {
        Assert.Equal("49 1 1 BC", after(50, 12, 31, BC, date => date.addDay(1)));
        Assert.Equal("1 6 1 AD", after(1, 6, 1, BC, date => date.addYear(1)));
        Assert.Equal("2 6 1 AD", after(2, 6, 1, BC, date => date.addYear(3)));
        Assert.Equal("10 2 10 BC", after(10, 1, 10, BC, date => date.addMonth(1)));
        Assert.Equal("1901 2 28 AD", after(1896, 2, 29, AD, date => date.addYear(5)));
        Assert.Equal("3 2 28 BC", after(4, 2, 29, BC, date => date.addYear(1)));
        Assert.Equal("1 6 1 AD", after(7, 6, 1, BC, date => date.setYear(0)));
        Assert.Equal("1 6 1 BC", after(7, 6, 1, AD, date => date.setYear(-1)));
        Assert.Equal("1805 2 28 AD", after(2028, 2, 29, AD, date => date.setYear(1805)));
    }

    [Fact]
    public void A_date_out_of_the_calendar_is_refused_and_the_old_one_stays()
    {
        var date = new HistoricalDate();
        date.setDate(9990, 1, 1, BC);
        Assert.Throws<ArgumentOutOfRangeException>(() => date.addYear(20));
        Assert.Throws<ArgumentOutOfRangeException>(() => date.setDate(1900, 4, 31, AD));
        Assert.Equal((9990, BC), (date.date.Year, date.era));
    }

    [Fact]
    public void A_date_without_a_day_means_the_first_day()
    {
        Clock.now = new DateTime(2024, 5, 31, 13, 0, 0);
        var date = new HistoricalDate();
        date.fromDictionary(new() { ["year"] = 1911, ["month"] = 2 });
        Assert.Equal(new DateTime(1911, 2, 1), date.date);

        date.fromDictionary([]);
        Assert.Equal(new DateTime(1911, 2, 1), date.date);
    }

    [Fact]
    public void Dates_sort_by_age()
    {
        HistoricalDate[] old = [dated(50, 3, 1, BC), dated(50, 1, 1, BC), dated(40, 1, 1, BC), dated(1, 1, 1, AD), dated(1805, 1, 1, AD)];
        Assert.Equal(old, old.Reverse().Order());
    }

    [Fact]
    public void Dates_are_written_in_the_players_language()
    {
        LocalizeManager.seat(new LocalizeManager(SystemLanguage.French, "none"));
        Assert.Equal("15 mars 44 General_BC_Era", dated(44, 3, 15, BC).toDateString());
        Assert.Equal("1er mars 1911", dated(1911, 3, 1, AD).toDateString());
        LocalizeManager.seat(new LocalizeManager(SystemLanguage.English, "none"));
        Assert.Equal("1 August 1914", dated(1914, 8, 1, AD).toDateString());
    }

    static HistoricalDate dated(int year, int month, int day, HistoricalDate.HistoricalDateEraType era)
    {
        var date = new HistoricalDate();
        date.setDate(year, month, day, era);
        return date;
    }

    static string after(int year, int month, int day, HistoricalDate.HistoricalDateEraType era, Action<HistoricalDate> change)
    {
        var date = dated(year, month, day, era);
        change(date);
        return $"{date.date.Year} {date.date.Month} {date.date.Day} {date.era}";
    }
}
