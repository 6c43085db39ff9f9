namespace Orvane.App;

/// <summary>Commands that show the state of the whole war: the scenario, its registries, towns, cards and phases.</summary>
sealed class DebugCommandControllers(GameScene game)
{
    ScenarioController sc => game.sc;

    public CommandResult infosScenario(string[] words) => CommandResult.ok("Infos Scenario : ", sc.log());

    public CommandResult listController(string[] words)
    {
        int standing(UnitStatusType status) => sc.units.withStatus(status).count;
        string player =
            sc.players.current is not { } current ? "None"
            : current.nationSide == null ? "No Nation"
            : current.nationSide.mainNation?.name ?? "";
        return CommandResult.ok(
            "Controller : ",
            $" - Unit Controller / Loaded {sc.units.count} / On Map {standing(UnitStatusType.On_Map)} / In Force Pool {standing(UnitStatusType.In_Force_Pool)}\n"
                + $"\n - Region Controller / Loaded {sc.regions.count} / Current Selected {game.map.selectedUnitView?.regionView.region.name ?? "None"}"
                + $" / Last Battle {sc.regions.lastBattleRegion?.name ?? "None"} / Last Siege {sc.regions.lastSiegeRegion?.name ?? "None:"}\n"
                + $"\n - Connections Controller / Loaded {sc.regionsConnections.count}\n"
                + $"\n - Structures Controller / Loaded {sc.structures.count} / Current Selected {sc.structures.currentSelected?.name ?? "None"}\n"
                + $"\n - Cards Controller / Loaded {sc.cards.count}\n"
                + $"\n - Terrains Controller / Loaded {sc.terrains.count}\n"
                + $"\n - Players Controller / Loaded {sc.players.count} / Current {player}\n"
                + $"\n - NationSide Controller / Loaded {sc.nationSides.count}\n"
                + $"\n - Phases Controller / Loaded {sc.phases.count} / Current {sc.phases.currentPhaseType} / Override {sc.phases.overrideNextPhase}\n"
        );
    }

    public CommandResult listStructures(string[] words) =>
        sc.structures.count == 0
            ? CommandResult.error("No structures available")
            : CommandResult.ok(
                "List Structures : ",
                string.Concat(sc.structures.OrderBy(town => town.name, StringComparer.OrdinalIgnoreCase).Select(line))
            );

    string line(QV_Structure town) =>
        $"\n{town.name} - ID {town.id} - Fort {town.isFortification} - Max Def Pts {town.baseSurrenderValue}"
        + $" - {sc.nationSides.sideFor(town.nation)?.name ?? "No Side ??"} - Cat. {town.structureSize} - Unit Nb {town.unitCount} - {kinds(town)}";

    static string kinds(QV_Structure town) =>
        (town.isAirport ? "Airport " : "")
        + (town.isPort ? "Port " : "")
        + (town.structureSize == StructureSizeType.Big ? "City " : "")
        + (town.structureSize == StructureSizeType.Small ? "Colony " : "")
        + (town.isFortification ? "Fortification " : "")
        + (town.structureSize == StructureSizeType.Medium ? "Town " : "");

    /// <summary>Lists all cards. While the war waits for a player's orders, also updates which cards can be played. At other times that
    /// could disturb a card that is just being played.</summary>
    public CommandResult listCards(string[] words)
    {
        int shown = words is [_, "details", var number] && DebugCommandDefs.isNumber(number, out int asked) ? asked : -1;
        string text = "";
        foreach (var (i, card) in sc.cards.OrderBy(card => card.name, StringComparer.OrdinalIgnoreCase).Index())
        {
            if (game.war.mayBeSaved)
                card.updatePlayableState(sc, null, ignoreCurrentPlayer: false);
            string head = $"({i}) {card.name}{(card.isPlayable ? " ***" : "")}";
            text +=
                i == shown
                    ? $"\n\n{head}\n* Effects *\n{numbered("Effect", card.mainEffects)}\n* Conditions *\n{numbered("Condition", card.conditions)}"
                    : head + "\n";
        }
        return CommandResult.ok("List cards : ", text);
    }

    static string numbered<T>(string kind, List<T>? things) => string.Concat((things ?? []).Select((thing, i) => $"\n{kind} {i}\n{thing}"));

    public CommandResult listOrder(string[] words) =>
        CommandResult.ok(
            "List Phases Order : ",
            string.Concat(
                Enumerable.Range(0, sc.phases.count).Select(place => $"\n{place} - {sc.phases[place]!.name} ({sc.phases[place]!.type})")
            )
        );

    public CommandResult listPhases(string[] words) =>
        CommandResult.ok(
            "List Phases : ",
            string.Concat(
                sc.phases.phases.Select(phase =>
                    $"\n{phase.name}\n\t - Type : {phase.type}\n\t - Begin Turn {phase.beginTurn}\n\t - Enabled {phase.enabled}"
                    + $"\n\t - Hide HUD {phase.hideHUD}\n\t - Scene {phase.initSceneName}\n\t - Show Next Btn {phase.showNextPhaseButton}"
                )
            )
        );
}
