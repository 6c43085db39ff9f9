using Record = System.Collections.Generic.Dictionary<string, object?>;

namespace Orvane.Rules;

/// <summary>Records, while files are read, which keys the game asks for and which values it does not understand. The game ignores unknown
/// keys and values, so that old files keep working, but authors of scenarios want to know about them.</summary>
public sealed class ReadingNotes
{
    static readonly AsyncLocal<ReadingNotes?> ofFlow = new();

    /// <summary>The notes for the calling code. Null unless the files of a scenario are being checked.</summary>
    public static ReadingNotes? current
    {
        get => ofFlow.Value;
        set => ofFlow.Value = value;
    }

    public List<(string path, Record content)> files { get; } = [];

    readonly Dictionary<Record, Dictionary<string, string?>> heard = new(ReferenceEqualityComparer.Instance);

    /// <summary>The record and key that were read last. If an error stops the reading, this record and key caused it.</summary>
    public (Record record, string key) last { get; private set; }

    public void asked(Record record, string key)
    {
        last = (record, key);
        if (!heard.TryGetValue(record, out var keys))
            heard[record] = keys = [];
        keys.TryAdd(key, null);
    }

    /// <summary>Notes that the game cannot use the value that it has just asked for.</summary>
    public void misread(object? value, string fault)
    {
        if (last.record != null && last.record.ContainsKey(last.key))
            heard[last.record][last.key] ??= $"says {(value is string or ValueType ? value : "something")}, {fault}";
    }

    /// <summary>The keys that the game has asked this record for, each with its fault or null. Null when it has asked for none.</summary>
    public IReadOnlyDictionary<string, string?>? keysOf(Record record) => heard.GetValueOrDefault(record);
}
