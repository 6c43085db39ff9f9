namespace Orvane.App;

/// <summary>The name and the icon of money. They depend on the main nation of the player at the screen.</summary>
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

    /// <summary>The name of the money in the scenario. There is only one form of the word for all numbers, so write it before the number:
    /// "Sacks of salt: 8".</summary>
    public static string name => Sums.begun(L.str(nation is { treasuryAlias: { Length: > 0 } alias } ? alias : "Resource_Gold"));

    public static string sum(string figure) => Sums.pair(name, figure);
}
