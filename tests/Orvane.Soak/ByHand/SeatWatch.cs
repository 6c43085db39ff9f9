using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>Finds out whether a shared screen shows a player the map, the treasury, the log, the cards or the phase of another one.</summary>
static class SeatWatch
{
    public static IEnumerable<string> leaks(PlayedProgram play)
    {
        if (
            play.program.war
                is not { isRunning: true, scene: { stage: not null, map.isLoaded: true, seats: { isShared: true } seats } scene }
            || seats.seated is not { } reader
            // The console can hand over the side of the player at the screen to the computer.
            || !scene.sc.isLocalHuman(reader)
            || scene.stage.screens.all.Any(screen => screen is GUISeatChange or GameSceneLoadingScreen or LeavingScreen)
        )
            yield break;
        var sc = scene.sc;
        foreach (
            var card in play
                .hand.all<CardsHand>(hand => hand.isSeen)
                .SelectMany(hand => play.hand.all<CardView>(card => card.isInside(hand)))
        )
            if (card.card.side != reader.nationSide)
                yield return $"{reader.name} sees the card {card.card.name} in the hand of {card.card.side?.name}";
        // The screen of a fight hides the map and everything around it, and all players may watch a fight.
        if (scene.openScreens.Any(screen => screen is GUIBattle or GUIPhaseSiege))
            yield break;
        if (!seats.isAt(reader))
            yield return $"{reader.name} has left the seat, but the map is still visible";
        if (scene.map.watcher != reader.nationSide)
            yield return $"{reader.name} sees the map of {scene.map.watcher?.name}";
        if (
            play.hand.all<HUDCurrentNation>().FirstOrDefault() is { } owner
            && !owner.children.OfType<Label>().Any(label => label.text == L.str(reader.name))
        )
            yield return $"{reader.name} sees the treasury of another player";
        if (!scene.hud.log.texts.SequenceEqual(scene.hud.log.linesOf(reader)))
            yield return $"{reader.name} reads the log of another player";
        if (
            sc.players.current != reader
            && scene.openScreens.FirstOrDefault(screen => screen is { isPhaseScene: true, hidden: false } and not GUIFights) is { } phase
        )
            yield return $"{reader.name} sees {phase.GetType().Name} of {sc.players.current?.name}";
    }
}
