namespace Orvane.Rules;

public partial class QV_ScenarioModel
{
    /// <summary>The ids of the sides in the order of play. After the last side, the first one plays again.</summary>
    public List<Guid> sideOrder { get; set; } = [];

    public void nextTurn()
    {
        currentTurn++;
        try
        {
            advanceDate();
        }
        catch (ArgumentOutOfRangeException)
        {
            // The calendar ends with the year 9999, but the war goes on.
            Debugger.LogWarning($"The date of turn {currentTurn} lies outside the calendar and stays {currentDate}");
        }
    }

    void advanceDate()
    {
        int n = turnTimeUnitNumber;
        switch (turnTimeUnit)
        {
            case DateType.Millenium:
                currentDate.addMillenium(n);
                break;
            case DateType.Century:
                currentDate.addCentury(n);
                break;
            case DateType.Decade:
                currentDate.addDecade(n);
                break;
            case DateType.Year:
                currentDate.addYear(n);
                break;
            case DateType.Month:
                currentDate.addMonth(n);
                break;
            case DateType.Week:
                currentDate.addWeek(n);
                break;
            case DateType.Day:
                currentDate.addDay(n);
                break;
            case DateType.HalfDay:
                currentDate.addHalfDay(n);
                break;
            case DateType.Hour:
                currentDate.addHour(n);
                break;
            case DateType.Minute:
                currentDate.addMinute(n);
                break;
            case DateType.Second:
                currentDate.addSecond(n);
                break;
        }
    }

    /// <summary>Whether the last turn was played, so that nothing more can happen. Only a tutorial may end without a winner.</summary>
    public bool isOver => currentTurn > lastTurn && (tutorial || outcomeType != GameOutcomeType.None);

    public void debugSetLastTurn(int lastTurn)
    {
        if (lastTurn > 0)
            this.lastTurn = lastTurn;
    }

    public int playOrder(QV_NationSide? side) => side == null ? -1 : sideOrder.IndexOf(side.id);
}
