namespace Orvane.App;

/// <summary>A turn that was packed here for another player. Only the player knows whether it has really been sent, so it can be sent
/// again until the match continues.</summary>
sealed class TurnToSend(SavedGame save, NationSideController sides, QV_UserProfile profile)
{
    public string archive { get; } = TurnOutbox.archiveOf(save.folder);
    public string folder => Path.GetDirectoryName(archive)!;
    public string file => Path.GetFileName(archive);

    /// <summary>The people who need the file, with names and addresses. Everybody gets the end of a war.</summary>
    public string receivers =>
        string.Join(", ", (save.isDecided ? save.people.Where(isElsewhere) : [save.matchIdentifier, .. losers]).Distinct().Select(called));

    bool isElsewhere(string address) => address != "" && address != profile.userEmail;

    /// <summary>Players who have just lost no longer get a turn, and would otherwise wait for ever.</summary>
    IEnumerable<string> losers => save.justLost.Where(isElsewhere);

    /// <summary>A text that tells who plays next, and who else needs the file.</summary>
    public string whoIsNext =>
        save.isDecided
            ? L.str("Email_EndForAll", receivers)
            : next(save, sides, profile) + (losers.Any() ? $"\n{L.str("Email_OutToo", string.Join(", ", losers.Select(called)))}" : "");

    string called(string address) => called(address, profile);

    static string called(string address, QV_UserProfile profile) =>
        profile.nameOf(address) is var name && name == address ? name : $"{name}, {address}";

    /// <summary>Returns a text that tells who plays next, whoever sends the turn.</summary>
    public static string next(SavedGame save, NationSideController sides, QV_UserProfile profile) =>
        L.str("Email_Next", L.nameOf(sides[save.side]), called(save.matchIdentifier, profile));
}
