using Orvane.World.Map;

namespace Orvane.World.Scenarios;

/// <summary>The Marrow Line: four years of war between Velmar's trains, Sorrin's walls and Dask's ships.</summary>
static partial class MarrowLine
{
    public static ScenarioBook write()
    {
        ScenarioBook book = new("MarrowLine");
        book.useMap(MapPlan.read(-290, -125, 1710, 1075, regions, crossings));
        book.addTerrains(SharedWorld.terrains);

        SharedWorld.velmar(book, new() { ["treasury"] = 42, ["initialVP"] = 12, ["goalVP"] = 60 });
        book.addNation("Velmar", "Velmar", "Velm", "", "", []);
        book.addNation("Velmar", "Tarn", "Tarnwater", "", "", []);
        SharedWorld.sorrin(book, new() { ["treasury"] = 34, ["initialVP"] = 12, ["goalVP"] = 60 });
        book.addNation("Sorrin", "Sorrin", "Ansgate", "", "", []);
        book.addNation("Sorrin", "Ide", "Cape Ide", "", "", []);
        SharedWorld.dask(book, false, new() { ["treasury"] = 50, ["initialVP"] = 8, ["goalVP"] = 60 });
        book.addNation("Dask", "Dask", "Daskar", "", "", []);
        SharedWorld.neutrals(book, "Free Lands");
        book.addNation("Free Lands", "Orlen", "Saint Orlen", "", "", []);
        book.addNation("Free Lands", "Uhl", "Uhlgrad", "", "", []);
        book.addNation("Free Lands", "Ebb", "Saint Ebb", "", "", []);

        book.addTheatres(theatres);
        book.addYields(yields);
        book.addStructures(structures);
        book.addKinds(SharedWorld.kinds);
        book.addForces(forces);
        book.addReinforcements(reinforcements);
        return book;
    }
}
