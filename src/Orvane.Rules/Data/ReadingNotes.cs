using Record = System.Collections.Generic.Dictionary<string, object?>;

namespace Orvane.Rules;

/// <summary>Listens while files are read: what the game asks them for, and what it finds there and does not understand.
/// The game passes over both in silence, so that old files go on working; whoever writes a scenario wants to hear of it.</summary>
public sealed class ReadingNotes
{
    static readonly AsyncLocal<ReadingNotes?> ofFlow = new();

    /// <summary>None while a game is only played.</summary>
    public static ReadingNotes? current
    {
        get => ofFlow.Value;
        set => ofFlow.Value = value;
    }

    public List<(string path, Record content)> files { get; } = [];

    readonly Dictionary<Record, Dictionary<string, string?>> heard = new(ReferenceEqualityComparer.Instance);

    /// <summary>Where the readers are: what stops them is there.</summary>
    public (Record record, string key) last { get; private set; }

    public void asked(Record record, string key)
    {
        last = (record, key);
        if (!heard.TryGetValue(record, out var keys))
            heard[record] = keys = [];
        keys.TryAdd(key, null);
    }

    /// <summary>What was asked for last says something that the game cannot use.</summary>
    public void misread(object? value, string fault)
    {
        if (last.record != null && last.record.ContainsKey(last.key))
            heard[last.record][last.key] ??= $"says {(value is string or ValueType ? value : "something")}, {fault}";
    }

    /// <summary>The keys for which a record was asked, each with its fault; none for a record that nobody wanted.</summary>
    public IReadOnlyDictionary<string, string?>? keysOf(Record record) => heard.GetValueOrDefault(record);
}
