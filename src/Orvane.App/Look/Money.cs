namespace Orvane.App;

/// <summary>What money is called, and whose sign it has: both are those of the main nation of whoever sits at the screen.</summary>
static class Money
{
    public static QV_Nation? nation
    {
        get
        {
            var players = GM.sc.players;
            var reader = GM.sc.isLocalHuman(players.current) ? players.current : players.FirstOrDefault(GM.sc.isLocalHuman);
            return (reader ?? players.current)?.nationSide?.mainNation;
        }
    }

    /// <summary>Scenarios have one form of the word, so that it stands before its figure: "Sacks of salt: 8".</summary>
    public static string name => Sums.begun(L.str(nation is { treasuryAlias: { Length: > 0 } alias } ? alias : "Resource_Gold"));

    public static string sum(string figure) => Sums.pair(name, figure);
}
