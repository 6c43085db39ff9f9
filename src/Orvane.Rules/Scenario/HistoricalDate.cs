namespace Orvane.Rules;

/// <summary>A date and time, BC or AD. There is no year 0.</summary>
public class HistoricalDate : IComparable<HistoricalDate>, IComparable
{
    public enum HistoricalDateEraType
    {
        BC,
        AD,
    }

    public HistoricalDateEraType era { get; set; } = HistoricalDateEraType.AD;

    /// <summary>The date within its era. BC years count back from 1 BC, but months and days run forward.</summary>
    public DateTime date { get; set; } = Clock.now;

    public void setDate(int year, int month, int day, HistoricalDateEraType era) => setDateTime(0, 0, 0, year, month, day, era);

    public void setDateTime(int hour, int minute, int second, int year, int month, int day, HistoricalDateEraType era)
    {
        date = new DateTime(
            Math.Max(1, year),
            Math.Max(1, month),
            Math.Max(1, day),
            Math.Max(0, hour),
            Math.Max(0, minute),
            Math.Max(0, second)
        );
        this.era = era;
    }

    /// <summary>Changes the year of the date. A negative year is BC.</summary>
    public void setYear(int year)
    {
        int number = (int)Math.Clamp(Math.Abs((long)year), 1, DateTime.MaxValue.Year);
        setDate(number, date.Month, dayIn(number, date), year < 0 ? HistoricalDateEraType.BC : HistoricalDateEraType.AD);
    }

    // 29 February does not exist in every year.
    static int dayIn(int year, DateTime date) => Math.Min(date.Day, DateTime.DaysInMonth(year, date.Month));

    public void addMillenium(int n) => addYear(1000 * n);

    public void addCentury(int n) => addYear(100 * n);

    public void addDecade(int n) => addYear(10 * n);

    public void addYear(int n) => become(date.AddYears(n));

    public void addMonth(int n) => become(date.AddMonths(n));

    public void addWeek(int n) => addDay(7 * n);

    public void addDay(int n) => become(date.AddDays(n));

    public void addHalfDay(int n) => addHour(12 * n);

    public void addHour(int n) => become(date.AddHours(n));

    public void addMinute(int n) => become(date.AddMinutes(n));

    public void addSecond(int n) => become(date.AddSeconds(n));

    void become(DateTime sum)
    {
        if (era == HistoricalDateEraType.AD)
        {
            date = sum;
            return;
        }

        int year = 2 * date.Year - sum.Year;
        var newEra = year >= 1 ? HistoricalDateEraType.BC : HistoricalDateEraType.AD;
        if (year < 1)
            year = 1 - year;
        setDateTime(sum.Hour, sum.Minute, sum.Second, year, sum.Month, dayIn(year, sum), newEra);
    }

    public Dictionary<string, object?> toDictionary() =>
        new()
        {
            ["year"] = date.Year,
            ["month"] = date.Month,
            ["day"] = date.Day,
            ["hour"] = date.Hour,
            ["minute"] = date.Minute,
            ["second"] = date.Second,
            ["bc"] = era == HistoricalDateEraType.BC,
        };

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        // If a year is given, missing parts are taken from 1 January, 0:00. Otherwise a scenario's start
        // would depend on the day on which it is read.
        var known = ParserUtil.has(dictionary, "year") ? new DateTime(1, 1, 1) : date;
        setDateTime(
            ParserUtil.getInt32FromDict(dictionary, "hour", known.Hour),
            ParserUtil.getInt32FromDict(dictionary, "minute", known.Minute),
            ParserUtil.getInt32FromDict(dictionary, "second", known.Second),
            ParserUtil.getInt32FromDict(dictionary, "year", date.Year),
            ParserUtil.getInt32FromDict(dictionary, "month", known.Month),
            ParserUtil.getInt32FromDict(dictionary, "day", known.Day),
            ParserUtil.getBooleanFromDict(dictionary, "bc", false) ? HistoricalDateEraType.BC : HistoricalDateEraType.AD
        );
        return true;
    }

    /// <summary>The date as players read it, for example 15 March 44 BC.</summary>
    public string toDateString() =>
        $"{Languages.dayOfMonth(L.currentLocale, date.Day)} {Languages.monthName(L.currentLocale, date.Month)} {date.Year}{(era == HistoricalDateEraType.BC ? " " + L.str("General_BC_Era") : "")}";

    public override string ToString() => $"{date} {era}";

    public int CompareTo(HistoricalDate? other) =>
        other == null ? 1
        : era != other.era ? era.CompareTo(other.era)
        : era == HistoricalDateEraType.AD ? date.CompareTo(other.date)
        : other.date.CompareTo(date);

    public int CompareTo(object? other) =>
        other switch
        {
            null => 1,
            HistoricalDate another => CompareTo(another),
            _ => throw new ArgumentException("Object is not a HistoricalDate"),
        };
}
