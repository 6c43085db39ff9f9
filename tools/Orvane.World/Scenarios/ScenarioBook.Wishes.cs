using Orvane.World.Map;

namespace Orvane.World.Scenarios;

// What a side wants of the map when the computer plays it.
sealed partial class ScenarioBook
{
    readonly List<Record> wishes = [];

    /// <param name="places">Regions with the interest in each: Ansgate 10, Tollen 3.</param>
    public void addWishes(string side, string places) => wishes.Add(new()
    {
        ["side"] = this.side(side),
        ["turns"] = new Record[]
        {
            new()
            {
                ["turn"] = 1,
                ["regionInterestPoints"] = MapPlan.list(places).ToDictionary(
                    place => region(place[..place.LastIndexOf(' ')]), place => (object?)int.Parse(place[(place.LastIndexOf(' ') + 1)..])),
            },
        },
    });
}
