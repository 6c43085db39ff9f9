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
        powers(book);

        book.addTheatres(theatres);
        book.addYields(yields);
        book.addStructures(structures);
        book.addSites("Tollen, Grenmoor, Norholt");
        book.addKinds(SharedWorld.kinds);
        book.addForces(forces);
        book.addReinforcements(reinforcements);
        book.addConversions(conversions);
        book.addForces(secondPool);
        book.addForces(thirdPool);
        book.addForces(successors);
        book.addConversions(successions);
        book.addForces(harbourGuards);
        book.addForces(firstWave);
        book.addReinforcements(lateOfficers);

        velmarCards(book.pen("Velmar"));
        sorrinCards(book.pen("Sorrin"));
        daskCards(book.pen("Dask"));
        aims(book);
        wishes(book);
        story(book);
        return book;
    }

    static void powers(ScenarioBook book)
    {
        Record fog = new() { ["fowType"] = "StacksStructures", ["fowViewRange"] = 2 };
        SharedWorld.velmar(book, fog.with(new() { ["treasury"] = 18, ["initialVP"] = 27, ["goalVP"] = 90, ["canBreakthrough"] = true }));
        book.addNation("Velmar", "Velmar", "Velm", "Port Aldane", "Ruden Field", new() { ["preferedDomain"] = "Land" });
        book.addNation("Velmar", "Tarn", "Tarnwater", "", "", new() { ["preferedDomain"] = "Land" });

        SharedWorld.sorrin(book, fog.with(new() { ["treasury"] = 22, ["initialVP"] = 37, ["goalVP"] = 56 }));
        book.addNation("Sorrin", "Sorrin", "Ansgate", "Port Merrow", "Corrant Sheds", new() { ["preferedDomain"] = "Land", ["navalManeuverModifier"] = 1 });
        book.addNation("Sorrin", "Ide", "Cape Ide", "Ide Light", "", new() { ["preferedDomain"] = "Sea" });

        // Dask has the fewest soldiers. It holds more cards and starts close to its goal, so that the others have to attack it.
        SharedWorld.dask(book, false, fog.with(new() { ["treasury"] = 20, ["initialVP"] = 38, ["goalVP"] = 56, ["maxCardsInHand"] = 7 }));
        book.addNation("Dask", "Dask", "Daskar", "Daskar", "Daskar", new() { ["preferedDomain"] = "Sea", ["navalManeuverModifier"] = 2 });

        SharedWorld.neutrals(book, "Free Lands");
        book.addNation("Free Lands", "Orlen", "Saint Orlen", "", "", []);
        book.addNation("Free Lands", "Uhl", "Uhlgrad", "", "", []);
        book.addNation("Free Lands", "Ebb", "Saint Ebb", "Saint Ebb", "", []);
    }

    // All land regions that belong to Velmar and Sorrin at the start.
    const string abroad = "Skerrig, Norholt, Keldry, Upper Ansel, Grenmoor, Stann Heights, Port Merrow, Ansgate, Tollen, Marrowford, Vessary, Corrant, Iskerry, Cape Ide, "
        + "Orlen Pass, Hethe, Brask, Velm, Sallowfield, Osterlee, Ruden, Quellmark, Port Aldane, Lowmere, Sunderby, Marl Fens, Tarnwater, Greyfell, Oskar Mines, Farrow, Eastering";

    /// <summary>The ways to win and to lose. Victory points win the war only from the end of the first year on. Each side can also win by
    /// holding certain towns, Dask only once a card allows it. Velmar loses if the free lands fear it too much or if both its leaders die,
    /// Dask if it stays on its islands.</summary>
    static void aims(ScenarioBook book)
    {
        Record hold(string side, string towns) => new()
        {
            ["occupyingSideId"] = book.side(side),
            ["occupiedLocationType"] = "Structures",
            ["occupiedStructures"] = MapPlan.list(towns).Select(book.structure).ToList(),
            ["numberOccupiedPlaces"] = "AllOptions",
        };

        // A side that takes much land by surprise has to hold it for a while.
        foreach (string side in new[] { "Velmar", "Sorrin", "Dask" })
            book.addCondition($"Points of {side}", "GoalVP", side, "Wins", "EndSpecifiedTurnsVC",
                new() { ["description"] = "VictoryCondition_GoalVPs", ["evalFirstTurn"] = 6, ["evalLastTurn"] = 24 });
        book.addCondition("Republic", "OccupiedZone", "Velmar", "Wins", "EndEachTurnVC", hold("Velmar", "Ansgate, Port Merrow, Ide Light"));
        book.addCondition("Kingdom", "OccupiedZone", "Sorrin", "Wins", "EndEachTurnVC", hold("Sorrin", "Velm, Port Aldane, Tarn Keep"));
        book.addCondition("Masters", "OccupiedZone", "Dask", "Wins", "EndEachTurnVC", hold("Dask", "Corran, Ide Light, Iskerry Redoubt, Port Aldane").with(new() { ["enabled"] = false }));
        book.addCondition("Marrow", "OccupiedZone", "Sorrin", "Wins", "EndGameVC", hold("Sorrin", "Ansgate, Port Merrow, Keldry Fair, Marrow Forts, Stann Battery, Iskerry Redoubt, Ide Light"));
        // Dask loses if it stays on its islands. Otherwise it could often win there, by the points with which it starts.
        book.addCondition("Islands", "OccupiedZone", "Dask", "Loses", "EndGameVC", new()
        {
            ["occupyingSideId"] = book.side("Dask"),
            ["occupiedLocationType"] = "Regions",
            ["occupiedZone"] = new Record { ["zoneType"] = "Regions", ["regions"] = MapPlan.list(abroad).Select(book.region).ToList() },
            ["numberOccupiedPlaces"] = "NoneOption",
        });
        book.addCondition("Alarm", "TensionIndex", "Velmar", "Loses", "EndEachTurnVC", new() { ["tiComparison"] = "GreaterThanOrEqual", ["tiThreshold"] = 16 });
        book.addCondition("Streets", "EliminatedUnits", "Velmar", "Loses", "EndEachTurnVC", new()
        {
            ["eliminationType"] = "UnitsElimination",
            ["eliminatedUnits"] = new[] { book.unit("King Aldred of Velmar"), book.unit("Marshal Hale") },
            ["numEliminatedUnits"] = "AllOptions",
        });
    }

    /// <summary>The regions that the computer player wants: those that win the war, and those whose loss would lose it.</summary>
    static void wishes(ScenarioBook book)
    {
        book.addWishes("Velmar", "Ansgate 8, Port Merrow 8, Cape Ide 4, Marrowford 6, Iskerry 5, Corrant 5, Stann Heights 4, Tollen 4, Vessary 4, Velm 14, Port Aldane 10, Sallowfield 9, Brask 7, Osterlee 7, Tarnwater 6",
            "Velm, Port Aldane, Osterlee, Ruden, Quellmark, Tarnwater, Hethe", "Velm 14, Port Aldane 13, Osterlee 12, Ruden 10, Quellmark 10, Sallowfield 7, Brask 7, Tarnwater 5, Hethe 4, Marrowford 2");
        book.addWishes("Sorrin", "Ansgate 8, Port Merrow 7, Marrowford 9, Iskerry 7, Stann Heights 5, Corrant 5, Cape Ide 5, Velm 7, Port Aldane 7, Tarnwater 4, Brask 6, Sallowfield 6",
            "Ansgate, Port Merrow, Vessary, Tollen, Upper Ansel", "Ansgate 14, Port Merrow 12, Tollen 8, Vessary 8, Upper Ansel 7, Corrant 6, Marrowford 6, Iskerry 4, Cape Ide 4, Stann Heights 4");
        book.addWishes("Dask", "Cape Ide 10, Port Merrow 8, Vessary 7, Port Aldane 7, Saint Ebb 6, Sunderby 5, Corran 10, Daskar 8, Dunnock 6, Iskerry 5, Keldry 4",
            "Daskar, Dunnock, Hollin", "Daskar 14, Dunnock 10, Hollin 9, Corran 10, Cape Ide 6");
    }

    static void story(ScenarioBook book)
    {
        book.describe(new()
        {
            ["firstTurn"] = 1,
            ["lastTurn"] = 24,
            ["turnCount"] = 1,
            ["turnTimeUnit"] = "Month",
            ["turnTimeUnitNumber"] = 2,
            ["startDate"] = ScenarioBook.date(1911, 3, 1),
            ["endDate"] = ScenarioBook.date(1915, 3, 1),
            ["unsuppliedSurvival"] = 2,
            ["siegeNeedsBlocus"] = false,
            ["activateBlocusRule"] = true,
            ["navalBattleTwoRounds"] = true,
            ["normalCardDrawAmount"] = 1,
            ["winningScore"] = 40,
            ["usesTensionIndex"] = true,
            ["initialTensionIndex"] = 4,
            ["tensionIndexName"] = "MarrowLine_Tension",
            ["shortDescription"] = "MarrowLine_Short",
            ["longDescription"] = "MarrowLine_Long",
        });
        book.describe(SharedWorld.surroundings);
        book.texts.read("""
            MarrowLine | The Marrow Line | La Ligne du Marrow
            MarrowLine_Tension | Tension in the free lands | Tension des pays libres
            MarrowLine_Short | Velmar wants the far bank of the Marrow. Sorrin wants to be left alone. Dask sells to both, and fights both. | Velmar veut l'autre rive du Marrow. Sorrin veut la paix. Dask vend aux deux, et combat les deux.
            MarrowLine_Long | Spring 1911. Velmar has laid rails up to the river and filled them with soldiers. Across the water Sorrin pours concrete. South of Sorrin lies the Ide Strait, where every ship pays Dask.{n}{n}24 turns, 3 sides. Win by victory points, by taking your enemy's great towns, or by being ahead in the spring of 1915. Leave the free lands in peace: when the tension reaches 16, they march against Velmar, and it has lost the war. | Printemps 1911. Velmar a posé des rails jusqu'au fleuve et les a remplis de soldats. De l'autre côté de l'eau, Sorrin coule du béton. Au sud s'ouvre le détroit d'Ide, où chaque navire paie Dask.{n}{n}24 tours, 3 camps. Gagnez aux points de victoire, en prenant les grandes villes de l'ennemi, ou en menant au printemps 1915. Laissez les pays libres en paix : quand la tension atteint 16, ils marchent contre Velmar, et sa guerre est perdue.
            Area_Heartland | in the heartland | au cœur du pays
            Area_Ambry Coast | on the Ambry coast | sur la côte d'Ambry
            VictoryCondition_Republic | holds Ansgate, Port Merrow and the Ide Light. | tient Ansgate, Port Merrow et le phare d'Ide.
            VictoryCondition_Kingdom | holds Velm, Port Aldane and Tarn Keep. | tient Velm, Port Aldane et le donjon de Tarn.
            VictoryCondition_Masters | holds Corran Isle, the Ide Light, the Iskerry Redoubt and Port Aldane. | tient l'île de Corran, le phare d'Ide, la redoute d'Iskerry et Port Aldane.
            VictoryCondition_Marrow | still holds Ansgate, Port Merrow, the fair of Keldry and the whole line of forts from Stann to the Ide Light. | tient encore Ansgate, Port Merrow, la foire de Keldry et toute la ligne de forts, de Stann au phare d'Ide.
            VictoryCondition_Islands | holds no land of Velmar or Sorrin at the end of the war. | ne tient aucune terre de Velmar ni de Sorrin à la fin de la guerre.
            VictoryCondition_Alarm | has driven the free lands to war. | a poussé les pays libres à la guerre.
            VictoryCondition_Streets | has lost its king and its marshal. | a perdu son roi et son maréchal.
            Story_Uhl | The long grass burns | Les hautes herbes brûlent
            Story_Uhl_Text | Hetman Borak has ridden into Velm with his sons. From today the horsemen of Uhl fight for the king. | Le hetman Borak est entré à Velm à cheval avec ses fils. Dès aujourd'hui, les cavaliers d'Uhl se battent pour le roi.
            Story_Tarn | The duke's dinner | Le dîner du duc
            Story_Tarn_Text | Duke Ottmar dined in Ansgate last night. This morning the mines of Oskar send no more iron to Velmar. | Le duc Ottmar a dîné à Ansgate hier soir. Ce matin, les mines d'Oskar n'envoient plus de fer à Velmar.
            """);
    }
}
