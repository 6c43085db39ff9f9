namespace Orvane.App;

// Texts over the map for developers who check the computer player or the map's data.
partial class Map
{
    readonly Dictionary<string, List<Node>> debugTexts = [];

    /// <summary>Shows the state of every region. When called again, hides it.</summary>
    public void showDebugRegionState() => toggle("state", views.Select(view => (view.position, view.selectState.ToString())));

    public void showDebugUnitGrade() =>
        toggle(
            "unit",
            views.SelectMany(view => view.unitViews).Select(view => (view.position, view.units.powerIndex(BattleRole.Attacker).ToString()))
        );

    /// <summary>Shows or hides the computer player's rating of every region, which `gradeOf` returns.</summary>
    public void showDebugRegionGrade(Func<QV_Region, string> gradeOf) =>
        toggle("grade", views.Select(view => (view.position, gradeOf(view.region))));

    /// <summary>Shows the kind of every connection, halfway between its regions.</summary>
    public void showConnectionsView(bool state) =>
        show(
            "connections",
            state
                ? sc
                    .regionsConnections.Where(connection =>
                        regionViewFor(connection.regionA) != null && regionViewFor(connection.regionB) != null
                    )
                    .Select(connection =>
                        (
                            (regionViewFor(connection.regionA)!.position + regionViewFor(connection.regionB)!.position) / 2,
                            nameOf(connection)
                        )
                    )
                : []
        );

    /// <summary>Shows the cost of reaching each region, until another of these texts is switched on or off.</summary>
    public void showPathCosts(Func<QV_Region, string> costOf) => show(costs, views.Select(view => (view.position, costOf(view.region))));

    const string costs = "costs";

    static string nameOf(RegionConnection connection) =>
        string.Join(
            "<br>",
            new[]
            {
                connection.naturalType == NaturalType.None ? "" : connection.naturalType.ToString(),
                connection.locomotionType == LocomotionType.None ? "" : connection.locomotionType.ToString(),
            }.Where(word => word != "")
        );

    void toggle(string kind, IEnumerable<(Vector2 place, string text)> texts)
    {
        show(costs, []);
        show(kind, debugTexts.GetValueOrDefault(kind) is { Count: > 0 } ? [] : texts);
    }

    /// <summary>Replaces the texts of the same kind.</summary>
    void show(string kind, IEnumerable<(Vector2 place, string text)> texts)
    {
        foreach (var old in debugTexts.GetValueOrDefault(kind) ?? [])
            old.remove();
        debugTexts[kind] =
        [
            .. texts
                .Where(one => one.text != "")
                .Select(one =>
                    effects.add(
                        new Label(one.text)
                        {
                            font = Cuts.caption,
                            color = Palette.paper,
                            surface = new Flat(Palette.ink),
                            padding = (5, 1),
                            touchable = false,
                            position = one.place,
                        }
                    )
                ),
        ];
    }
}
