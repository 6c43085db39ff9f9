using Orvane.World.Map;

namespace Orvane.World.Scenarios;

// The regions that the computer player wants for each side.
sealed partial class ScenarioBook
{
    readonly List<Record> wishes = [];

    /// <param name="places">Regions with their importance: Ansgate 10, Tollen 3.</param>
    /// <param name="homeland">Once the enemy holds one of these regions, the numbers in `atHome` count instead.</param>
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
