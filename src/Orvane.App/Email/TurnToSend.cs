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
            : L.str("Email_Next", L.nameOf(sides[save.side]), called(save.matchIdentifier))
                + (losers.Any() ? $"\n{L.str("Email_OutToo", string.Join(", ", losers.Select(called)))}" : "");

    string called(string address) => profile.nameOf(address) is var name && name == address ? name : $"{name}, {address}";
}
