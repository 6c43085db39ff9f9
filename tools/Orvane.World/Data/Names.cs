using System.Security.Cryptography;
using System.Text;

namespace Orvane.World.Data;

/// <summary>Gives everything in a scenario an id that never changes, made from its kind and its name. A misspelt name is found here, before
/// it becomes an id that nothing has.</summary>
sealed class Names(string scenario)
{
    readonly HashSet<string> declared = [];
    readonly Dictionary<string, string> asked = [];

    public string declare(string kind, string name)
    {
        if (!declared.Add(kind + " " + name))
            throw new InvalidDataException($"{scenario}: two of kind {kind} are called {name}");
        return id(kind, name);
    }

    public string this[string kind, string name]
    {
        get
        {
            asked.TryAdd(kind + " " + name, name);
            return id(kind, name);
        }
    }

    public string id(string kind, string name) =>
        new Guid(SHA256.HashData(Encoding.UTF8.GetBytes($"{scenario}/{kind}/{name}")).AsSpan(0, 16)).ToString();

    public void checkAll()
    {
        List<string> unknown = [.. asked.Keys.Where(name => !declared.Contains(name)).Order()];
        if (unknown.Count > 0)
            throw new InvalidDataException($"{scenario}: nothing is called\n  " + string.Join("\n  ", unknown));
    }
}
