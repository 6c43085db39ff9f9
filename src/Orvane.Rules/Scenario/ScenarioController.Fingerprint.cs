using System.Security.Cryptography;
using System.Text;

namespace Orvane.Rules;

public partial class ScenarioController
{
    /// <summary>A short text that is equal for two wars only if they are in the same state. It shows where two runs of a war begin to
    /// differ. Dates of play, pictures and statistics are left out.</summary>
    public string fingerprint()
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        Dictionary<string, object?> war = new()
        {
            ["turn"] = currentTurn,
            ["tension"] = current?.tensionIndex,
            ["outcome"] = current?.outcomeType.ToString(),
            ["seed"] = chance.seed,
            ["draws"] = chance.draws,
            ["idDraws"] = chance.idDraws,
        };
        foreach (
            var record in (IEnumerable<Dictionary<string, object?>>)
                [
                    war,
                    players.toDictionary(),
                    nationSides.toDictionary(),
                    phases.toDictionary(),
                    regions.toDictionary(),
                    regionsConnections.toDictionary(),
                    structures.toDictionary(),
                    units.toDictionary(),
                    cards.toDictionary(),
                ]
        )
            hash.AppendData(Encoding.UTF8.GetBytes(ParserUtil.encode(plain(record))));
        return Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 8));
    }

    // Whether a card can be drawn is calculated again whenever it is needed, so it does not belong to the state.
    static Dictionary<string, object?> plain(Dictionary<string, object?> record) =>
        record.Where(entry => entry.Key != "canBeDrawn").ToDictionary(entry => entry.Key, entry => plain(entry.Value));

    static object? plain(object? value) =>
        value switch
        {
            Dictionary<string, object?> record => plain(record),
            List<object?> list => list.ConvertAll(plain),
            _ => value,
        };
}
