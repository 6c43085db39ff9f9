using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Leaves the war whatever is going on and comes back to it: where nothing
/// was half done it must stand exactly as before, else in the same turn.</summary>
/// <param name="used">Counts the moments.</param>
sealed class SuddenLeaver(Random chance, Dictionary<(string screen, string thing), int> used)
{
    const int rarity = 60;

    /// <summary>What was wrong afterwards; nothing when all is well, or when nobody has left.</summary>
    public string? leave(PlayedProgram play)
    {
        if (chance.Next(rarity) > 0 || play.program is not { war: { scene: not null } war, isLeaving: false, loadingGame: false })
            return null;
        var sc = war.sc;
        bool isWhole = war.isWhole,
            isOver = sc.current!.outcomeType != GameOutcomeType.None;
        var (state, place, match) = (sc.fingerprint(), placeOf(sc), sc.current.match.id);
        string moment =
            (
                isOver ? "at the end"
                : isWhole ? "kept"
                : "undone"
            )
            + $": {(sc.players.current!.isComputer ? "computer" : "person")}, {sc.phases.currentPhaseType}"
            + (
                war.isAsking ? ", a question"
                : war.mayBeSaved ? ""
                : ", between"
            );
        used[("Wars left", moment)] = used.GetValueOrDefault(("Wars left", moment)) + 1;

        play.hand.play(() => play.program.backToMainMenu(withSave: true));
        // Nobody clicks in the menu's first frame: what was asked before, as about another war, ends there.
        play.hand.run();
        // By e-mail it may be somebody else's turn now.
        if (!play.program.canContinue)
            return sc.current.match.type == Rules.MatchType.Email ? null : $"Left {moment}: no war to go on with.";
        using (play.hand.stage.loop.hold())
            _ = play.program.continueWar();
        // Nothing moves before the map is built.
        play.hand.runUntil(() => play.program.war != null, what: "the war is read");
        var read = play.program.war!.sc;
        string? fault =
            read.current!.match.id != match ? "another war"
            // Who had only looked at an old turn of a match goes on with its newest.
            : wasSentSince(sc) ? null
            : isOver
                ? read.current.outcomeType == GameOutcomeType.None ? "the outcome is forgotten"
                    : null
            : isWhole && read.fingerprint() != state ? $"it stands otherwise, at {placeOf(read)}"
            : placeOf(read) != place ? $"it stands at {placeOf(read)}"
            : null;
        play.hand.runUntil(() => play.program.war is { scene: not null }, what: "the war goes on");
        return fault == null ? null : $"Left at {place}, {moment}: {fault}";
    }

    /// <summary>A turn that follows the one in which that war stands is on its way already.</summary>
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
