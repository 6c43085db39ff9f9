namespace Orvane.App;

/// <summary>The list of all console commands with their help texts. To add a command, write a line here, and a method in the class for its
/// subject.</summary>
static class DebugCommandTable
{
    public static void fill(DebugCommand console, GameScene game)
    {
        var achievements = new DebugCommandAchievements(game.program);
        var ai = new DebugCommandAI(game);
        var controllers = new DebugCommandControllers(game);
        var nations = new DebugCommandNations(game);
        var players = new DebugCommandPlayers(game);
        var preferences = new DebugCommandPreferences(game);
        var regions = new DebugCommandRegions(game);
        var units = new DebugCommandUnits(game);

        // Commands for the console itself.
        free("alias", "Permet de creer des alias de commande.", console.addAlias);
        free("unalias", "Supprime un alias existant.", console.removeAlias);
        free("listAliases", "Affiche la liste des aliases.", console.listAliases);
        free("cmdHistory", "Affiche les dernieres commandes utilisees.", console.commandHistory);
        free("help", "Affiche la liste des commandes disponibles.", console.help);
        free("saveLog", "Sauvegarde la sortie texte de la console de debug dans un fichier.", console.saveLog);
        free("close", "Ferme la fenetre de commandes.", console.closeCmd);

        // Commands for settings and achievements.
        free("version", "Display game version and save version", preferences.version);
        free("showFps", "Show / Hide FPS.", preferences.showFPS);
        free(
            "switchMouseInput",
            "Switch the input button of the mouse controller (Left button <-> Right button). Useful on Mac Os X.",
            preferences.switchMouseInput
        );
        free("listScenarios", "Affiche la liste des scenarios.", preferences.listScenarios);
        look("paths", "Affiche les chemins des fichiers utilises.", preferences.paths);
        look("gameDifficulty", "Modifie la difficulte du jeu.", preferences.gameAILevel);
        look("aiEnable", "Enable / Desable Artificial Intelligence for current player.", preferences.enableAI);
        change("savegame", "Force une sauvegarde de la partie en cours.", preferences.saveGame, 1);
        look("achievements", "Display achievements list window", achievements.showAchievements);
        look("achievementTypeList", "Show achievements type list", achievements.listAchievementType);
        look("achievementStatTypeList", "Show achievements stat type list", achievements.listStatType);
        look("achievementStatAdd", "Add 'Value' to given achievement", achievements.addAchievedStat);
        look("achievementPush", "Saves all achievement informations", achievements.push);
        look("achievementClearAll", "Reset all achievements and stats", achievements.clearAll);
        look("achievementClearAllAchievements", "Reset all achievements", achievements.clearAchievement);
        look("achievementClearAllStats", "Reset all achievements stats", achievements.clearStat);

        // Commands for regions.
        look("listRegions", "Affiche la liste des regions avec un minimum d'infos.", regions.listRegions);
        look("listRegionsAnchors", "Affiche la liste des ancres d'une région avec un minimum d'infos.", regions.regionAnchors);
        look("listRegionsUnits", "Affiche la liste des unites pour chaque region, avec un minimum d'infos.", regions.listRegionsUnits);
        look("listRegionsBonus", "Affiche la liste des bonus pour chaque region.", regions.listRegionBonus);
        look("listRegionsState", "Display region state for each region.", regions.listRegionState);
        look("listTheaters", "Affiche la liste des theatres.", regions.listTheaters);
        look("listTheatersRegions", "Affiche la liste des regions constituant un theatre donne.", regions.listTheatersRegions);
        look("theaterNations", "Affiche / Modifie les nations presentes sur un théatre.", regions.theaterNations);
        look("region", "Affiche les informations d'une region.", regions.region);
        look("infosRegion", "Display infos about given region.", regions.infosRegion);
        look("regionNation", "Affiche / Modifie la Nation associée à une region.", regions.regionNation);
        look("regionTheater", "Affiche / Modifie le theatre d'une region.", regions.regionTheater);
        look("connectedRegions", "List connected regions to given region.", regions.connections);
        look("connectionsShow", "Show / Hide connections name for region under mouse", regions.showConnections);
        change("regionVP", "Affiche / Modifie le nombre de points de victoire d'une region.", regions.regionVP, 3);
        change("regionIncome", "Affiche / Modifie le revenu d'une region.", regions.regionIncome, 3);
        change("regionAllowSupply", "Allow or disallow a region to receive supply.", regions.allowSupply, 3);
        change("changeNationality", "Change the nationality of given regions", regions.changeNationality, 3);

        // Commands for units.
        look("infosUnit", "Display infos about selected units.", units.infosUnit);
        look("unitModificatorList", "List of modificator applied to a list of unit", units.showModificatorList);
        look("unitCategories", "Count categories for given units", units.categories);
        change("unitAdd", "Add X units on designated region. Category, domain, nation side can be chosen.", units.addUnit, 6);
        change("unitKill", "Kill selected units", units.killUnits, 2);
        change("unitHit", "Remove X hit to given units", units.shotUnits, 3);
        change("supplyUnits", "Modify supplied state of given units", units.supplyUnits, 3);
        change("addMoveRange", "Add desired move count to the selected unit(s) id.", units.addMoveRange, 3);

        // Commands for players and nations.
        look("listPlayers", "Affiche la liste des joueurs avec un minimum d'infos.", players.listPlayers);
        look("infosPlayer", "Display infos about given player.", players.playerInfos);
        look("listPlayerRegions", "Affiche la liste des regions pour un joueur donne, avec un minimum d'infos.", players.listPlayerRegions);
        change("addIncomePlayer", "Add desired income to the current player.", players.addIncome, 2);
        console.addCommand(
            new("playerType", "Affiche / Modifie le type d'un joueur (IA / Humain / Désactive).", players.playerType)
            {
                changesFrom = 3,
                takesEmptySeats = true,
            }
        );
        change("killPlayer", "Detruit une nation de la partie.", players.killPlayer, 2);
        change("replacementCount", "Display / Modify remaining replacement for current player.", players.setReplacement, 2);
        look("listNations", "Affiche la liste des nations avec un minimum d'infos.", nations.listNations);
        look("listNationsBonus", "Affiche la liste des bonus pour chaque nation.", nations.listNationBonus);
        look("nationsRegionsCount", "Nombre de régions pour chaque nation.", nations.nationsRegionsCount);
        look("relationNations", "Affiche / Modifie la relation entre les Nation A et B.", nations.relation);

        // Commands for the computer player.
        look(
            "aiRegionsGradeValue",
            "Display computed objective value for one or each region (side = current player).",
            ai.objectiveGradeRegionValues
        );
        look("aiScenarioValues", "Display all scenario AI parameters value.", ai.scenarioAILogs);
        look("aiShowPathFindingCost", "Show / Hide Djikstra path finding cost for each region.", ai.showPathFindingCost);
        look("aiShowPathConfig", "Display AI path finding configuration window", ai.showPathConfig);
        look(
            "aiReachableStructure",
            "List all reachable regions containing allied or enemy structure for a given unit stack",
            ai.listReachableStructure
        );

        // Commands for the war as a whole.
        look("infosScenario", "Display infos about current scenario.", controllers.infosScenario);
        look("controllers", "List controllers with few infos", controllers.listController);
        look("listStructures", "Display the list of structures existing in the scenario.", controllers.listStructures);
        look("listCards", "Display cards list.", controllers.listCards);
        look("listPhasesOrder", "Affiche la liste des phases dans l'ordre d'appel.", controllers.listOrder);
        look("listPhases", "Affiche la liste phases existantes dans le jeu avec leurs propriétés.", controllers.listPhases);

        // Commands that do nothing and show no result.
        look("listMoveOrders", "Affiche la liste des ordres de mouvements avec un minimum d'infos.", saysNothing);
        look("listFlashRandomEvents", "Affiche la liste des evenements aleatoires / flash infos.", saysNothing);
        look("listAiProfils", "Affiche la liste des profils d'IA.", saysNothing);

        static CommandResult saysNothing(string[] words) => CommandResult.silent(false);

        void look(string name, string help, DebugCommandDelegate run) => console.addCommand(new(name, help, run));

        // Adds a command that changes the war if at least `from` words are typed. The name of the command counts as the first. With fewer
        // words, it only shows something.
        void change(string name, string help, DebugCommandDelegate run, int from) =>
            console.addCommand(new(name, help, run) { changesFrom = from });

        void free(string name, string help, DebugCommandDelegate run) => console.addCommand(new(name, help, run) { isFree = true });
    }
}
