namespace Orvane.App;

/// <summary>A turn that was packed here for another player. Only whoever has sent it knows
/// whether it is on its way, so it can be sent again until the match has gone on.</summary>
sealed class TurnToSend(SavedGame save, NationSideController sides, QV_UserProfile profile)
{
    public string archive { get; } = TurnOutbox.archiveOf(save.folder);
    public string folder => Path.GetDirectoryName(archive)!;
    public string file => Path.GetFileName(archive);

    /// <summary>The end of a war goes to everybody.</summary>
    public string receivers =>
        string.Join(", ", (save.isDecided ? save.people.Where(isElsewhere) : [save.matchIdentifier, .. losers]).Distinct().Select(called));

    bool isElsewhere(string address) => address != "" && address != profile.userEmail;

    /// <summary>Whoever has just lost does not play any more, and would wait for ever.</summary>
    IEnumerable<string> losers => save.justLost.Where(isElsewhere);

    /// <summary>In words.</summary>
    public string whoIsNext =>
        save.isDecided
            ? L.str("Email_EndForAll", receivers)
            : next(save, sides, profile) + (losers.Any() ? $"\n{L.str("Email_OutToo", string.Join(", ", losers.Select(called)))}" : "");

    string called(string address) => called(address, profile);

    static string called(string address, QV_UserProfile profile) =>
        profile.nameOf(address) is var name && name == address ? name : $"{name}, {address}";

    /// <summary>For whom a turn is that has not yet been played, whoever sends it.</summary>
    public static string next(SavedGame save, NationSideController sides, QV_UserProfile profile) =>
        L.str("Email_Next", L.nameOf(sides[save.side]), called(save.matchIdentifier, profile));
}
