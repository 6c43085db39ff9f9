using Orvane.World.Map;

namespace Orvane.World.Scenarios;

// What a side wants of the map when the computer plays it.
sealed partial class ScenarioBook
{
    readonly List<Record> wishes = [];

    /// <param name="places">Regions with the interest in each: Ansgate 10, Tollen 3.</param>
    /// <param name="homeland">Once the enemy holds one of these regions, the side wants something else: what stands in atHome.</param>
    public void addWishes(string side, string places, string homeland, string atHome) => wishes.Add(new()
    {
        ["side"] = this.side(side),
        ["turns"] = new Record[]
        {
            new() { ["turn"] = 1, ["regionInterestPoints"] = interests(places) },
            new()
            {
                ["turn"] = 1,
                ["trigger"] = "RegionLost",
                ["triggerRegions"] = MapPlan.list(homeland).Select(region).ToList(),
                ["regionInterestPoints"] = interests(atHome),
            },
        },
    });

    Dictionary<string, object?> interests(string places) => MapPlan.list(places).ToDictionary(
        place => region(place[..place.LastIndexOf(' ')]), place => (object?)int.Parse(place[(place.LastIndexOf(' ') + 1)..]));
}
