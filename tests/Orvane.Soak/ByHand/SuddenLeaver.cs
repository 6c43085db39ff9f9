using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>Leaves the war at random moments and continues it from the menu. If it was left between two actions, it must be exactly the
/// same afterwards. If it was left during a battle or while a computer player moved, it must at least be in the same turn. Orders may be lost
/// only if the player was told so, and leaving must not take long.</summary>
/// <param name="used">Counts at which moments the war was left.</param>
/// <param name="log">Knows what the players have read. Null if the log cannot be compared.</param>
sealed class SuddenLeaver(Random chance, Dictionary<(string screen, string thing), int> used, LogReader? log)
{
    const int rarity = 60;

    // How often the war is left while it contains orders that cannot be saved yet. Such moments are short.
    const int rarityWithOrders = 6;

    const double longest = 2; // seconds

    /// <summary>Returns what was wrong after continuing the war. Null when nothing was wrong, or when the war was not left.</summary>
    public string? leave(PlayedProgram play)
    {
        if (play.program is not { war: { scene: not null } war, isLeaving: false, loadingGame: false })
            return null;
        bool hasOrders = war is { hasUnsavedOrders: true, isWhole: false, isRunning: true };
        if (chance.Next(hasOrders ? rarityWithOrders : rarity) > 0)
            return null;
        var sc = war.sc;
        bool isWhole = war.isWhole,
            // Between two phases the map may still have to show what has happened. The log reports it only then.
            isReported = isWhole && (war.isAsking || war.mayBeSaved),
            isOver = sc.current!.outcomeType != GameOutcomeType.None;
        var (state, match) = (sc.fingerprint(), sc.current.match.id);
        string moment =
            (
                isOver ? "at the end"
                : isWhole ? "kept"
                : hasOrders ? "with orders"
                : "undone"
            )
            + $": {(sc.players.current!.isComputer ? "computer" : "person")}, {sc.phases.currentPhaseType}"
            + (
                war.isAsking ? ", a question"
                : war.mayBeSaved ? ""
                : ", between"
            );
        used[("Wars left", moment)] = used.GetValueOrDefault(("Wars left", moment)) + 1;

        bool isTold = war.fateWhenLeft() != L.str("InGameMenu_SavedBefore");
        double began = play.hand.stage.seconds;
        isTold |= leaveNow(play);
        double seconds = play.hand.stage.seconds - began;
        // The war may have had to go on before it could be saved.
        var place = placeOf(sc);
        if (seconds > longest)
            return $"Left at {place}, {moment}: it took {seconds:0.0} seconds";
        if (hasOrders && !isTold && war.hasUnsavedOrders)
            return $"Left at {place}, {moment}: orders are lost";
        // Nobody can click in the first frame of the menu. Older questions, for example about another war, end in it.
        play.hand.run();
        // In a match by e-mail it may be another player's turn now.
        if (!play.program.canContinue)
            return sc.current.match.type == Rules.MatchType.Email ? null : $"Left {moment}: no war to go on with.";
        using (play.hand.stage.loop.hold())
            _ = play.program.continueWar();
        // Compares the war before its map is built, because nothing changes until then.
        play.hand.runUntil(
            () =>
            {
                // The player may have played an old turn of a match again.
                if (play.hand.stage.screens.top is KeepWarBox)
                    play.hand.click(play.hand.button(L.str("KeepWar_Drop")));
                return play.program.war != null;
            },
            what: "the war is read"
        );
        var read = play.program.war!.sc;
        // A war that was loaded during the summary of a turn is not saved again there, so this value of its save may be older. It makes no
        // difference, because no cards can be played in the summary.
        if (read.phases.current is ZUN_PhaseSummary)
            read.phases.prePhaseCardsPlayed = sc.phases.prePhaseCardsPlayed;
        string? fault =
            read.current!.match.id != match ? "another war"
            // If the player had only looked at an old turn of a match, it continues with the newest one.
            : wasSentSince(sc) ? null
            : isOver
                ? read.current.outcomeType == GameOutcomeType.None ? "the outcome is forgotten"
                    : null
            : isWhole && read.fingerprint() != state ? $"it stands otherwise, at {placeOf(read)}"
            : placeOf(read) != place ? $"it stands at {placeOf(read)}"
            : null;
        play.hand.runUntil(() => play.program.war is { scene: not null }, what: "the war goes on");
        // The player may have left in the middle of an action. The action has then been carried out, but may not have been reported yet.
        string[] news = [.. log?.news(play) ?? []];
        if (isReported && news.Length > 0)
            fault ??= string.Join("; ", news);
        return fault == null ? null : $"Left at {place}, {moment}: {fault}";
    }

    /// <summary>Leaves the war. Returns whether the player was asked to leave it without saving.</summary>
    static bool leaveNow(PlayedProgram play)
    {
        bool isAsked = false;
        Task leaving;
        using (play.hand.stage.loop.hold())
            leaving = play.program.backToMainMenu(withSave: true);
        play.hand.runUntil(
            () =>
            {
                if (!leaving.IsCompleted && play.hand.stage.screens.top is GUIMessageBox)
                {
                    isAsked = true;
                    play.hand.tap(Keys.Enter);
                }
                return leaving.IsCompleted;
            },
            what: "the war is left"
        );
        leaving.GetAwaiter().GetResult();
        return isAsked;
    }

    /// <summary>Whether a later turn of the match than this one has already been sent from here.</summary>
    static bool wasSentSince(ScenarioController left) =>
        left.current is { match: { type: Rules.MatchType.Email } match } scenario
        && SavedGames
            .all(match)
            .Exists(save =>
                save.wasPackedHere
                && (save.scenario.currentTurn, scenario.playOrder(left.nationSides[save.side])).CompareTo(
                    (left.currentTurn, scenario.playOrder(left.players.current!.nationSide))
                ) > 0
            );

    static (int turn, string player) placeOf(ScenarioController sc) => (sc.currentTurn, sc.players.current!.name);
}
