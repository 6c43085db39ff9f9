namespace Orvane.App;

/// <summary>The list of reinforcements that have arrived, and of those that could not, with the reason. A click on a row shows its place on
/// the map.</summary>
sealed class ArrivalList : ScrollView
{
    readonly Column rows = new() { gap = 8, stretch = Stretch.Width };
    readonly Action<QV_Region?> showPlace;

    public ArrivalList(Action<QV_Region?> showPlace)
    {
        this.showPlace = showPlace;
        content = rows;
        stretch = Stretch.Width;
        maxHeight = 470;
    }

    public int arrived { get; private set; }

    public bool isEmpty => rows.children.Count == 0;

    public string title =>
        arrived switch
        {
            0 => L.str("Arrivals_Nobody"),
            1 => L.str("Arrivals_OneUnit"),
            _ => L.str("Arrivals_Units", arrived),
        };

    public void show(ReinforcementResult result, QV_Card? card = null)
    {
        string place = worded(result.destinationName, ": ");
        if (result is { isSuccess: true, acceptedUnits: { } units })
        {
            arrived += units.count;
            bool hasPlace = result.destinationRegion != null;
            rows.add(
                new RegionEntry(
                    units,
                    place,
                    hasPlace ? L.str("Arrivals_Look") : "",
                    hasPlace ? () => showPlace(result.destinationRegion) : null
                )
                {
                    end = card == null ? [] : [iconOf(card)],
                }
            );
        }
        if (result.rejectedUnits is { isEmpty: false } refused)
            rows.add(
                new RegionEntry(refused, worded(result.rejectionMessage, "\n"), place)
                {
                    end = card == null ? [] : [iconOf(card)],
                    isRefusal = true,
                }
            );
    }

    static string worded(string? keys, string separator) => string.Join(separator, (keys ?? "").Split('\n').Select(L.told));

    static Image iconOf(QV_Card card)
    {
        var icon = Icons.image("card", 24);
        icon.tipContent = () =>
            new Column
            {
                children =
                {
                    new Label(L.str(card.name)) { font = Cuts.row },
                    new Label(L.str("Arrivals_ByCard")) { font = Cuts.note },
                },
            };
        return icon;
    }
}
