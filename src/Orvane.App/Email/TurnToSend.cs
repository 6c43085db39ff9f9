namespace Orvane.App;

/// <summary>A turn of a match by e-mail that was packed into a file for another player. The program cannot know whether the player has
/// really sent that file, so it offers it again until the match continues.</summary>
sealed class TurnToSend(SavedGame save, NationSideController sides, QV_UserProfile profile)
{
    public string archive { get; } = TurnOutbox.archiveOf(save.folder);
    public string folder => Path.GetDirectoryName(archive)!;
    public string file => Path.GetFileName(archive);

    /// <summary>The names and addresses of the people to whom the file with the turn must be sent. If the war is over, these are all
    /// players of the match.</summary>
    public string receivers =>
        string.Join(", ", (save.isDecided ? save.people.Where(isElsewhere) : [save.matchIdentifier, .. losers]).Distinct().Select(called));

    bool isElsewhere(string address) => address != "" && address != profile.userEmail;

    /// <summary>The addresses of players who have lost in this turn. The file must be sent to them too, because they would otherwise wait
    /// for their next turn in vain.</summary>
    IEnumerable<string> losers => save.justLost.Where(isElsewhere);

    /// <summary>A text that says who plays next, and which other players need the file too.</summary>
    public string whoIsNext =>
        save.isDecided
            ? L.str("Email_EndForAll", receivers)
            : next(save, sides, profile) + (losers.Any() ? $"\n{L.str("Email_OutToo", string.Join(", ", losers.Select(called)))}" : "");

    string called(string address) => called(address, profile);

    static string called(string address, QV_UserProfile profile) =>
        profile.nameOf(address) is var name && name == address ? name : $"{name}, {address}";

    /// <summary>Returns a text that names the side and the player whose turn is in this save.</summary>
    public static string next(SavedGame save, NationSideController sides, QV_UserProfile profile) =>
        L.str("Email_Next", L.nameOf(sides[save.side]), called(save.matchIdentifier, profile));
}
