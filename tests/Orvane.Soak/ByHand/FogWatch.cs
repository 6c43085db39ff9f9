using System.Text.RegularExpressions;
using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>Finds everything on the screen that shows a player where a stack is, although the fog should hide it from him: on the map, in
/// lists, in tips and in the log.</summary>
static class FogWatch
{
    public static IEnumerable<string> leaks(PlayedProgram play)
    {
        if (
            // After the end of a war there are no more changes of seats, and nothing is left to hide.
            play.program.war
                is not { isRunning: true, scene: { stage: not null, map.isLoaded: true } scene, sc: { table.isThinking: false } sc }
            || scene.stage.screens.all.Any(screen => screen is GUISeatChange or GameSceneLoadingScreen or LeavingScreen)
        )
            return [];
        var reader = scene.seats.isShared ? scene.seats.seated : sc.personHere;
        return reader?.nationSide is { } side && sc.seenBy(side) is { } seen
            ? [.. onMap(scene, side, seen), .. inLists(play, sc, side, seen), .. inWords(play, sc, side, seen)]
            : [];
    }

    static IEnumerable<string> onMap(GameScene scene, QV_NationSide side, HashSet<QV_Region> seen)
    {
        // While something moves, the map does not show the current state yet. It shows a change of the options once the menu has closed.
        bool rests = scene.hud.isAwaitingPlayer && !scene.map.isMoving && !scene.stage!.screens.all.Any(screen => screen is InGameMenu);
        foreach (var view in scene.map.views)
        {
            if (rests && scene.map.watcher == side && view.isUnderFOW == seen.Contains(view.region))
                yield return $"{side.name} sees {view.region.name} otherwise than the rules say";
            if (
                view.isUnderFOW
                && view.unitViews.FirstOrDefault(counter => counter.isSeen && counter.owner != side && counter.alpha == 1) is { } counter
            )
                yield return $"{side.name} sees {counter.units} in the fog of {view.region.name}";
            if (view.isUnderFOW && view.selectState == RegionState.MoveSelectedBattle)
                yield return $"a march of {side.name} tells that somebody waits in the fog of {view.region.name}";
        }
    }

    /// <summary>Finds hidden units among the targets that are offered for a card.</summary>
    static IEnumerable<string> inLists(PlayedProgram play, ScenarioController sc, QV_NationSide side, HashSet<QV_Region> seen) =>
        from choice in play.hand.all<TargetChoice>()
        from item in choice.request.getSelectableItems()!.Cast<object>()
        let unit = item as QV_Unit ?? (item as QV_UnitStackList)?.firstUnit
        where unit != null && isHidden(unit, sc, side, seen)
        select $"{side.name} is offered {unit.name}, whom the fog hides";

    static bool isHidden(QV_Unit unit, ScenarioController sc, QV_NationSide side, HashSet<QV_Region> seen) =>
        unit.hasStatus(UnitStatusType.On_Map)
        && !side.contains(unit.nation)
        && sc.regions.regionWith(unit, true, true) is { } place
        && !seen.Contains(place);

    /// <summary>Finds texts that name a hidden unit together with its place. Reports of battles are left out,
    /// because they tell what was seen there, and the log for developers, which tells everything.</summary>
    static IEnumerable<string> inWords(PlayedProgram play, ScenarioController sc, QV_NationSide side, HashSet<QV_Region> seen)
    {
        var hidden = sc.units.Where(unit => isHidden(unit, sc, side, seen)).ToDictionary(unit => unit, unit => placesOf(unit, sc));
        var texts = play
            .hand.all<Label>(label => label.text != "" && !isReport(label))
            .GroupBy(entryOf)
            .Select(entry => string.Join('\n', entry.Select(label => label.text)));
        return from text in texts
            from one in hidden
            let name = L.str(one.Key.name)
            where text.Contains(name) && one.Value.Any(place => isNamed(place, text.Replace(name, ""))) // some are named after their town
            select $"{side.name} reads of {one.Key.name} in the fog: {text.ReplaceLineEndings(" / ")}";
    }

    /// <summary>Looks for whole words, because Velmar is not Velm.</summary>
    static bool isNamed(string place, string text) => Regex.IsMatch(text, $@"\b{Regex.Escape(place)}\b");

    static string[] placesOf(QV_Unit unit, ScenarioController sc)
    {
        var region = sc.regions.regionWith(unit, true, true)!;
        return region.structure is { } town ? [L.str(region.name), L.str(town.name)] : [L.str(region.name)];
    }

    static bool isReport(Node node)
    {
        for (var above = node; above != null; above = above.parent)
            if (
                above
                is Map
                    or GameLogViewer
                    or GUISummaryWindow
                    or GUIFights
                    or GUIBattle
                    or GUIBattleSummary
                    or GUIEndGame
                    or GUIPhaseSiege
            )
                return true;
        return false;
    }

    /// <summary>The row, window or tip that contains the label.</summary>
    static Node entryOf(Label label)
    {
        Node entry = label;
        for (var above = label.parent; above != null; above = above.parent)
            if (above is Control or InfoWindow || above.name == "tip")
                entry = above;
        return entry;
    }
}
