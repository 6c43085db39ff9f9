using Orvane.World.Map;

namespace Orvane.World.Scenarios;

/// <summary>First Smoke, the tutorial: one summer at the Marrow, in twelve regions and six turns.</summary>
static class FirstSmoke
{
    const string regions = """
        # name        | ground    | seeds                       | nation | areas
        Stann Heights | Mountains | 826 190                     | Sorrin | West Bank
        Marrowford    | Hills     | 810 340                     | Sorrin | West Bank
        Corrant       | Plain     | 610 410                     | Sorrin | West Bank
        Iskerry       | Forest    | 770 470                     | Sorrin | West Bank
        Cape Ide      | Hills     | 660 655 15                  | Sorrin | West Bank
        Brask         | Forest    | 1000 250                    | Velmar | East Bank
        Sallowfield   | Farmland  | 945 425                     | Velmar | East Bank
        Osterlee      | Plain     | 1110 415                    | Velmar | East Bank
        Port Aldane   | Plain     | 1050 590, 1120 700          | Velmar | East Bank
        Corran        | Hills     | 868 655 -18                 | Dask   |
        Ambry Gulf    | Shore Sea | 850 590, 790 610, 920 640   |        |
        Ide Strait    | Shore Sea | 540 640, 560 580, 600 790   |        |
        Outer Ambry   | Open Sea  | 850 770, 760 790, 950 760   |        |
        """;

    const string crossings = """
        Marrowford - Brask          | BigRiver     | RoadBridge
        Marrowford - Sallowfield    | BigRiver     | RailRoadBridge
        Marrowford - Iskerry        | None         | Road
        Marrowford - Corrant        | LittleRiver  | RailRoadBridge
        Marrowford - Stann Heights  | MountainCrest
        Stann Heights - Brask       | MountainPass
        Iskerry - Sallowfield       | BigRiver
        Iskerry - Corrant           | None         | Road
        Brask - Sallowfield         | None         | Road
        Brask - Osterlee            | LittleRiver
        Sallowfield - Osterlee      | None         | RailRoad
        Osterlee - Port Aldane      | None         | RailRoad
        Sallowfield - Port Aldane   | None         | Road
        Port Aldane - Ambry Gulf    | Sea          | Port
        Corran - Ambry Gulf         | Sea          | Port
        Cape Ide - Ide Strait       | Beach
        Iskerry - Ambry Gulf        | Beach
        """;

    const string structures = """
        # name         | region      | place     | kinds                             | yield | stake | siege | size
        Corrant        | Corrant     | 610 380   | Airport, Supply, Production       | 3 0   | 3     | 2     | Medium
        Osterlee       | Osterlee    | 1120 385  | Airport, Supply, Production       | 4 0   | 3     | 2     | Big
        Port Aldane    | Port Aldane | 1010 590  | Port, Fortification, Production   | 3 0   | 2     | 3     | Medium
        Marrow Forts   | Marrowford  | 780 310   | Fortification                     | 0 0   | 2     | 4     | Small
        Corran         | Corran      | -         | Port, TradingPost                 | 2 0   | 1     | 1     | Small
        """;

    const string forces = """
        Sallowfield   | Velmar | Marshal Hale/Maréchal Hale = marshal, Oster Rifles/Fusiliers d'Oster = infantry, Velm Guard/Garde de Velm = guard, 2 infantry, guns
        Brask         | Velmar | Colonel Tarn/Colonel Tarn = colonel, 2 cavalry
        Osterlee      | Velmar | 1 train, 1 infantry
        in Osterlee   | Velmar | 1 fighter
        in Port Aldane | Velmar | 1 militia
        Ambry Gulf    | Velmar | Captain Rede/Capitaine Rede = captain, 1 cruiser, 1 transport
        Marrowford    | Sorrin | General Ansel/Général Ansel = general, 2 infantry
        in Marrow Forts | Sorrin | 1 militia
        Iskerry       | Sorrin | 1 militia
        Corrant       | Sorrin | Colonel Keld/Colonel Keld = colonel, 2 infantry, 1 guns
        in Corrant    | Sorrin | 1 airship
        Ide Strait    | Sorrin | 1 destroyer
        in Corran     | Dask   | 1 militia
        pool          | Velmar | 3 infantry, 1 cavalry, 1 guns, 1 fighter
        pool          | Sorrin | 3 infantry, 1 guns, 1 fighter
        """;

    public static ScenarioBook write()
    {
        ScenarioBook book = new("Tutorial");
        book.useMap(MapPlan.read(520, 110, 1190, 850, regions, crossings));
        book.addTerrains(SharedWorld.terrains);

        SharedWorld.velmar(book, new() { ["treasury"] = 14, ["initialVP"] = 0, ["goalVP"] = 15 });
        book.addNation("Velmar", "Velmar", "Osterlee", "Port Aldane", "Osterlee", []);
        SharedWorld.sorrin(book, new() { ["treasury"] = 8, ["initialVP"] = 0, ["goalVP"] = 15 });
        book.addNation("Sorrin", "Sorrin", "Corrant", "", "Corrant", []);
        SharedWorld.dask(book, true, []);
        book.addNation("Dask", "Dask", "Corran", "Corran", "", []);

        book.addTheatres("The Marrow | West Bank, East Bank");
        book.addYields("Sallowfield, Port Aldane, Osterlee, Corrant, Marrowford | 1 0 | - | 2");
        book.addStructures(structures);
        book.addKinds(SharedWorld.kinds);
        book.addForces(forces);
        book.addReinforcements("3 | Velmar | Osterlee | 1 infantry, 1 engineers");

        book.addCard("Velmar", "Forced March", "LandMovement", "Movements", [
            ScenarioBook.effect("MPChange", new() {
                ["targetType"] = "CET_Stacks", ["targetChoice"] = new Record { ["choiceType"] = "PlayerChoice", ["minimumNumber"] = 1, ["maximumNumber"] = 1, ["sideId"] = book.side("Velmar") },
                ["stackSelection"] = new Record { ["stacksSide"] = book.side("Velmar"), ["minSize"] = 1, ["maxSize"] = 99, ["restrictedToDomains"] = new[] { "Land" } },
                ["valueChange"] = new Record { ["type"] = "Add", ["value"] = 1 },
            })], new() { ["inHandAtStart"] = true });
        book.addCard("Velmar", "War Bonds", "Purchase", "Economy", [
            ScenarioBook.effect("SideIncomeChange", new() {
                ["targetType"] = "CET_Side", ["valueChange"] = new Record { ["type"] = "Add", ["value"] = 5 }, ["side"] = book.side("Velmar"),
            })]);

        book.describe(new()
        {
            ["tutorial"] = true,
            ["firstTurn"] = 1,
            ["lastTurn"] = 6,
            ["turnCount"] = 1,
            ["turnTimeUnit"] = "Week",
            ["turnTimeUnitNumber"] = 2,
            ["startDate"] = ScenarioBook.date(1911, 6, 1),
            ["endDate"] = ScenarioBook.date(1911, 8, 24),
            ["unsuppliedSurvival"] = 2,
            ["shortDescription"] = "Tutorial_Short",
            ["longDescription"] = "Tutorial_Long",
            ["normalCardDrawAmount"] = 1,
            ["winningScore"] = 15,
        });
        book.texts.add("Tutorial", "First Smoke", "Première fumée");
        return book;
    }
}
