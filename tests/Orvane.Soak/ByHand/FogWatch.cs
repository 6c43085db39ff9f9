using System.Text.RegularExpressions;
using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>Looks for whatever tells the person at the screen where a stack stands
/// that the fog hides from him: on the map, in lists, tips and the log.</summary>
static class FogWatch
{
    public static IEnumerable<string> leaks(PlayedProgram play)
    {
        if (
            // When the war is over nobody takes a seat any more, and there is nothing left to hide.
            play.program.war
                is not { isRunning: true, scene: { stage: not null, map.isLoaded: true } scene, sc: { table.isThinking: false } sc }
            || scene.stage.screens.all.Any(screen => screen is GUISeatChange or GameSceneLoadingScreen)
        )
            return [];
        var reader = scene.seats.isShared ? scene.seats.seated : sc.personHere;
        return reader?.nationSide is { } side && sc.seenBy(side) is { } seen
            ? [.. onMap(scene, side, seen), .. inLists(play, sc, side, seen), .. inWords(play, sc, side, seen)]
            : [];
    }

    static IEnumerable<string> onMap(GameScene scene, QV_NationSide side, HashSet<QV_Region> seen)
    {
        // While something moves, the picture is behind the model.
        bool rests = scene.hud.isAwaitingPlayer && !scene.map.isMoving;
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

    /// <summary>What a card may act on.</summary>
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

    /// <summary>A unit and its place, named in one breath. Reports of fights tell what was seen there.</summary>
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

    /// <summary>Velmar is not Velm.</summary>
    static bool isNamed(string place, string text) => Regex.IsMatch(text, $@"\b{Regex.Escape(place)}\b");

    static string[] placesOf(QV_Unit unit, ScenarioController sc)
    {
        var region = sc.regions.regionWith(unit, true, true)!;
        return region.structure is { } town ? [L.str(region.name), L.str(town.name)] : [L.str(region.name)];
    }

    static bool isReport(Node node)
    {
        for (var above = node; above != null; above = above.parent)
            if (above is Map or GUISummaryWindow or GUIFights or GUIBattle or GUIBattleSummary or GUIEndGame or GUIPhaseSiege)
                return true;
        return false;
    }

    /// <summary>The row, the window or the tip that it stands in.</summary>
    static Node entryOf(Label label)
    {
        Node entry = label;
        for (var above = label.parent; above != null; above = above.parent)
            if (above is Control or InfoWindow || above.name == "tip")
                entry = above;
        return entry;
    }
}
