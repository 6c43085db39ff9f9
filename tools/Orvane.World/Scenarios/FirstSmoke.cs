using Orvane.World.Map;

namespace Orvane.World.Scenarios;

/// <summary>First Smoke, the tutorial: one summer at the Marrow, with ten regions on land, three at sea, and six turns.</summary>
static partial class FirstSmoke
{
    const string regions = """
        # name        | ground    | seeds                       | nation | areas
        Stann Heights | Mountains | 445 55                      | Sorrin | West Bank
        Marrowford    | Hills     | 480 208                     | Sorrin | West Bank
        Corrant       | Plain     | 135 270                     | Sorrin | West Bank
        Iskerry       | Forest    | 425 340                     | Sorrin | West Bank
        Cape Ide      | Hills     | 210 490 15                  | Sorrin | West Bank
        Brask         | Forest    | 695 148                     | Velmar | East Bank
        Sallowfield   | Farmland  | 640 302                     | Velmar | East Bank
        Osterlee      | Plain     | 885 274                     | Velmar | East Bank
        Port Aldane   | Plain     | 795 432, 900 531            | Velmar | East Bank
        Corran        | Hills     | 522 490 -18                 | Dask   |
        Ambry Gulf    | Shore Sea | 505 450, 405 470, 600 477   |        |
        Ide Strait    | Shore Sea | 30 477, 60 423, 120 612     |        |
        Outer Ambry   | Open Sea  | 495 594, 360 612, 645 585   |        |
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
        Port Aldane - Ambry Gulf    | None         | Port
        Corran - Ambry Gulf         | None         | Port
        Cape Ide - Ide Strait       | Beach
        Iskerry - Ambry Gulf        | Beach
        """;

    const string structures = """
        # name         | region      | place     | kinds                                       | yield | stake | siege | size
        Corrant        | Corrant     | 135 243   | Fortification, Airport, Supply, Production  | 3 0   | 3     | 2     | Medium
        Osterlee       | Osterlee    | 900 248   | Airport, Supply, Production                 | 4 0   | 3     | 2     | Big
        Port Aldane    | Port Aldane | 735 432   | Port, Fortification, Production             | 3 0   | 2     | 3     | Medium
        Corran         | Corran      | -         | Port, TradingPost                           | 2 0   | 1     | 1     | Small
        """;

    // In the tutorial every unit that can march must do so before the turn can go on, so Velmar starts with only one army.
    const string forces = """
        Sallowfield    | Velmar | Marshal Hale/Maréchal Hale = marshal, Oster Rifles/Fusiliers d'Oster = infantry, Velm Guard/Garde de Velm = guard, 1 infantry, guns
        in Port Aldane | Velmar | 1 garrison
        in Osterlee    | Velmar | 1 bomber
        Ambry Gulf     | Velmar | Captain Rede/Capitaine Rede = captain, 1 cruiser, 1 transport
        Marrowford     | Sorrin | Colonel Keld/Colonel Keld = colonel, 1 infantry, 1 militia
        Iskerry        | Sorrin | 1 militia
        Corrant        | Sorrin | 1 militia
        in Corrant     | Sorrin | General Ansel/Général Ansel = general, 1 militia, 1 airship
        Ide Strait     | Sorrin | 1 destroyer
        in Corran      | Dask   | 1 militia
        pool           | Velmar | 3 infantry, 1 cavalry, 1 guns, 1 fighter, 2 guard
        pool           | Sorrin | 1 militia, 1 fighter
        """;

    public static ScenarioBook write()
    {
        ScenarioBook book = new("Tutorial");
        book.useMap(MapPlan.read(0, 0, 1005, 666, regions, crossings));
        book.addTerrains(SharedWorld.terrains);

        SharedWorld.velmar(book, new() { ["treasury"] = 4, ["initialVP"] = 0, ["goalVP"] = 40 });
        book.addNation("Velmar", "Velmar", "Osterlee", "Port Aldane", "Osterlee", []);
        // Only Velmar has lessons, so players cannot choose Sorrin.
        SharedWorld.sorrin(book, new() { ["treasury"] = 8, ["initialVP"] = 6, ["goalVP"] = 40, ["aiOnly"] = true });
        book.addNation("Sorrin", "Sorrin", "Corrant", "", "Corrant", []);
        SharedWorld.dask(book, true, []);
        book.addNation("Dask", "Dask", "Corran", "Corran", "", []);

        book.addTheatres("The Marrow | West Bank, East Bank");
        book.addYields("""
            Sallowfield, Port Aldane, Osterlee, Corrant, Marrowford | 1 0 | - | 2
            Iskerry, Stann Heights                                  | 0 0 | 1 | 1
            Cape Ide                                                | 1 0 | 1 | 1
            """);
        book.addStructures(structures);
        book.addKinds(SharedWorld.kinds);
        book.addForces(forces);
        // Sorrin's last army stays where it arrives. It gives the player something to buy and to decide for in the last two turns.
        book.addReinforcements("""
            2 | Velmar | Sallowfield | Colonel Tarn/Colonel Tarn = colonel, 2 cavalry
            4 | Sorrin | Cape Ide    | General Vane/Général Vane = general, 2 infantry, 1 guns, 1 militia
            """);
        // Saved wars contain his old name, which is also that of a duchy. So only the text that players read was changed.
        book.texts.add("Colonel Tarn", "Colonel Dray", "Colonel Dray");

        lessons(book, book.pen("Velmar"));
        book.addCondition("Tutorial", "OccupiedZone", "Velmar", "Wins", "EndGameVC", new()
        {
            ["occupyingSideId"] = book.side("Velmar"),
            ["occupiedLocationType"] = "Structures",
            ["occupiedStructures"] = new[] { book.structure("Corrant") },
            ["numberOccupiedPlaces"] = "AllOptions",
        });
        // Nobody can get enough points to end this war early. This condition replaces the usual ones for all sides, and it is switched off, so
        // no screen shows a number to reach.
        book.addCondition("GoalVPs", "GoalVP", "Velmar", "Wins", "EndEachTurnVC", new() { ["enabled"] = false });
        course(book);
        return book;
    }

    /// <summary>Sets the phases of each turn, so that the player's tasks grow with the lessons.</summary>
    static void course(ScenarioBook book)
    {
        Record from(int turn) => new() { ["beginTurn"] = turn };
        Record only(params int[] turns) => new() { ["inactiveTurns"] = Enumerable.Range(1, 6).Except(turns).ToList() };

        foreach (string phase in new[] { "Purchase", "UnitDelivery", "Replacement" }) book.setPhase(phase, from(2));
        // In the last turn there is little left to buy, so no more crowns come in.
        book.setPhase("Income", only(2, 3, 4, 5));
        book.setPhase("PurchaseCards", from(5));
        book.setPhase("LandMovement", only(1, 2, 3, 5, 6));
        book.setPhase("NavalMovement", only(4));
        book.setPhase("AerialMovement", only(4));
        book.setPhase("AerialBombing", only(4));
        foreach (string phase in new[] { "Maintenance", "AerialDefenseMovement" }) book.setPhase(phase, new() { ["enabled"] = false });

        book.describe(new()
        {
            ["tutorial"] = true,
            ["firstTurn"] = 1,
            ["lastTurn"] = 6,
            ["turnCount"] = 1,
            ["turnTimeUnit"] = "Week",
            ["turnTimeUnitNumber"] = 2,
            ["startDate"] = ScenarioBook.date(1910, 6, 1),
            ["endDate"] = ScenarioBook.date(1910, 8, 24),
            // The armies cannot march in turn 4. With a smaller number, units without supply could die before their next march.
            ["unsuppliedSurvival"] = 4,
            ["shortDescription"] = "Tutorial_Short",
            ["longDescription"] = "Tutorial_Long",
            ["normalCardDrawAmount"] = 2,
            ["winningScore"] = 40,
        });
        book.describe(SharedWorld.surroundings);
        book.texts.read("""
            Tutorial | First Smoke | Première fumée
            Tutorial_Short | Learn to command in six short turns. | Apprenez à commander en six tours courts.
            Tutorial_Long | June 1910. Smoke rises over the Marrow: Velmar's trains have come. Lead Marshal Hale across the river and take Corrant.{n}{n}6 turns, and each one teaches you something: marches, purchases, cards, ships and aircraft, sieges. | Juin 1910. De la fumée monte sur le Marrow : les trains de Velmar sont là. Menez le maréchal Hale de l'autre côté du fleuve et prenez Corrant.{n}{n}6 tours, et chacun vous apprend quelque chose : les marches, les achats, les cartes, les navires et les appareils, les sièges.
            VictoryCondition_Tutorial | holds Corrant. | tient Corrant.
            """);
    }
}
