namespace Orvane.App;

// Texts on the map for developers who want to check the computer player or the data of the map.
partial class Map
{
    readonly Dictionary<string, List<Node>> debugTexts = [];

    /// <summary>Shows the current state of each region as a text on the map, for example whether the selected stack could attack it. If the
    /// texts are already visible, removes them.</summary>
    public void showDebugRegionState() => toggle("state", views.Select(view => (view.position, view.selectState.ToString())));

    public void showDebugUnitGrade() =>
        toggle(
            "unit",
            views.SelectMany(view => view.unitViews).Select(view => (view.position, view.units.powerIndex(BattleRole.Attacker).ToString()))
        );

    /// <summary>Shows how the computer player rates each region, as a text on the map. If the texts are already visible, removes
    /// them.</summary>
    public void showDebugRegionGrade(Func<QV_Region, string> gradeOf) =>
        toggle("grade", views.Select(view => (view.position, gradeOf(view.region))));

    /// <summary>Shows the type of each connection between regions, as a text halfway between them.</summary>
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

    /// <summary>Shows on each region what it costs to reach it. The texts disappear when other texts for developers are shown or
    /// hidden.</summary>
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

    /// <summary>Removes all texts of this kind from the map and shows these instead.</summary>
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
