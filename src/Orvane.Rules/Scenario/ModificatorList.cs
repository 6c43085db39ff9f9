using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace Orvane.Rules;

/// <summary>The modifiers of one object, in the order in which they were added. Methods that remove modifiers leave those that are not
/// `removable`, unless `force` is true.</summary>
public class ModificatorList : IEnumerable<Modificator>
{
    public ModificatorList() { }

    public ModificatorList(ModificatorList? list) => add(list);

    ModificatorList(IEnumerable<Modificator> entries) => list.AddRange(entries);

    public List<Modificator> list { get; } = [];
    public int count => list.Count;

    public Modificator this[int index] => index >= 0 && index < list.Count ? list[index] : default;

    public Modificator first() => this[0];

    public Modificator last() => this[count - 1];

    public void add(Modificator mod) => list.Add(mod);

    public void add(ModificatorList? mod)
    {
        if (mod != null)
            list.AddRange(mod.list);
    }

    public bool replace(Modificator oldMod, Modificator newMod)
    {
        int index = list.IndexOf(oldMod);
        if (index < 0)
            return false;
        list[index] = newMod;
        return true;
    }

    /// <summary>The index of the first modifier in the list with the same effect, phase and origin as the given one, or -1. The ids of the
    /// modifiers are not compared.</summary>
    public int indexOf(Modificator modificator) =>
        list.FindIndex(entry =>
            entry.effect == modificator.effect && entry.phase == modificator.phase && entry.originObjectId == modificator.originObjectId
        );

    public bool contains(Modificator modificator) => list.Contains(modificator);

    // Gives access to the entries without copying them. Rules search them all the time, and copying such large entries only to compare
    // their effect would be slow.
    ReadOnlySpan<Modificator> entries => CollectionsMarshal.AsSpan(list);

    public bool hasEffect(ModificatorEffectType effectType)
    {
        foreach (ref readonly var entry in entries)
            if (entry.effect == effectType)
                return true;
        return false;
    }

    public Modificator firstOccurence(ModificatorEffectType effectType) => list.Find(entry => entry.effect == effectType);

    public ModificatorList withEffect(ModificatorEffectType effectType) => new(list.Where(entry => entry.effect == effectType));

    public ModificatorList withGamePhase(GamePhaseType gamePhaseType) => new(list.Where(entry => entry.phase == gamePhaseType));

    /// <summary>Adds up the values of all modifiers with this effect, without their decimals: +2 and -1.5 make 1.</summary>
    public int sumAsInt(ModificatorEffectType effect)
    {
        int sum = 0;
        foreach (var entry in list)
            if (entry.effect == effect)
                sum += entry.valueAsInt();
        return sum;
    }

    public double value() => list.Sum(entry => entry.value);

    public double value(IReadOnlyCollection<ModificatorEffectType> effects, bool onlyCardEffects)
    {
        if (count == 0)
            return 0;
        ReadOnlySpan<ModificatorEffectType> wanted = effects as ModificatorEffectType[] ?? [.. effects];
        double sum = 0;
        foreach (ref readonly var entry in entries)
            if (wanted.Contains(entry.effect) && (!onlyCardEffects || comesFromCard(entry)))
                sum += entry.value;
        return sum;
    }

    /// <summary>The modifiers that `value` adds up when it is called with the same arguments, except those whose value is 0.</summary>
    public List<Modificator> counted(IReadOnlyCollection<ModificatorEffectType> effects, bool onlyCardEffects) =>
        list.FindAll(entry => entry.value != 0 && effects.Contains(entry.effect) && (!onlyCardEffects || comesFromCard(entry)));

    static bool comesFromCard(in Modificator entry) =>
        entry.originObjectId != Guid.Empty && GM.cards.cardWithEffectId(entry.originObjectId) != null;

    public void removeAt(int index, bool force)
    {
        if (index >= 0 && index < list.Count && (force || list[index].removable))
            list.RemoveAt(index);
    }

    public void remove(Modificator bonus, bool force)
    {
        if (bonus.removable || force)
            removeAt(indexOf(bonus), force);
    }

    public void remove(ModificatorList modList, bool force)
    {
        foreach (var entry in modList.list.ToArray())
            remove(entry, force);
    }

    public void remove(ModificatorEffectType effect, bool force) => removeAll(entry => entry.effect == effect, force);

    public void remove(IEnumerable<ModificatorEffectType> effects, bool force)
    {
        foreach (var effect in effects)
            remove(effect, force);
    }

    public void remove(GamePhaseType phase, bool force) => removeAll(entry => entry.phase == phase, force);

    /// <summary>Removes the modifiers that the object with this id has added. Removes nothing when the id is empty.</summary>
    public void remove(Guid idRefObj, bool force)
    {
        if (idRefObj != Guid.Empty)
            removeWithOrigin(idRefObj, force);
    }

    /// <summary>Removes the modifiers with this origin. An empty id removes all modifiers without an origin.</summary>
    public void removeWithOrigin(Guid originObjectId, bool force) => removeAll(entry => entry.originObjectId == originObjectId, force);

    public void clear(bool force) => removeAll(_ => true, force);

    void removeAll(Predicate<Modificator> match, bool force) => list.RemoveAll(entry => (force || entry.removable) && match(entry));

    /// <summary>Returns the modifiers as data for a save. The ids of the modifiers are not saved.</summary>
    public Dictionary<string, object?> toDictionary() =>
        count == 0 ? [] : new() { ["bonusList"] = list.Select(entry => (object?)toDictionary(entry)).ToList() };

    static Dictionary<string, object?> toDictionary(Modificator entry)
    {
        Dictionary<string, object?> record = [];
        if (entry.value != 0)
            record["value"] = entry.value;
        if (entry.type != ModificatorType.None)
            record["type"] = entry.type.ToString();
        if (entry.phase != GamePhaseType.None)
            record["phase"] = entry.phase.ToString();
        if (entry.originObjectId != Guid.Empty)
            record["refObj"] = entry.originObjectId.ToString();
        if (entry.description != "")
            record["description"] = entry.description;
        if (entry.effect != ModificatorEffectType.None)
            record["effectType"] = entry.effect.ToString();
        if (entry.duration != ModificatorDurationType.Permanent)
            record["duration"] = entry.duration.ToString();
        if (entry.refIds is { } ids)
            record["refIds"] = ids.Select(id => (object?)id.ToString()).ToList();
        if (entry.strings is { } strings)
            record["strings"] = strings.Cast<object?>().ToList();
        record["isInternal"] = entry.isInternal;
        record["removable"] = entry.removable;
        record["turn"] = entry.turn;
        return record;
    }

    /// <summary>Adds the entries of the record to the list. If a save is read over its scenario, the
    /// caller must empty the list first.</summary>
    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null || !ParserUtil.find(dictionary, "bonusList", out var value))
            return false;
        if (value is not List<object?> entries)
            throw new FormatException("\"bonusList\" is no list");
        foreach (var entry in entries)
            add(fromRecord(entry as Dictionary<string, object?>));
        return true;
    }

    static Modificator fromRecord(Dictionary<string, object?>? record) =>
        new(
            ParserUtil.getEnumFromDict(record, "effectType", ModificatorEffectType.None),
            ParserUtil.getEnumFromDict(record, "type", ModificatorType.None),
            ParserUtil.getEnumFromDict(record, "duration", ModificatorDurationType.Permanent),
            ParserUtil.getStringFromDict(record, "description", ""),
            ParserUtil.getDoubleFromDict(record, "value", 0),
            ParserUtil.getEnumFromDict(record, "phase", GamePhaseType.None),
            ParserUtil.getGuidFromDict(record, "refObj", Guid.Empty),
            ParserUtil.getBooleanFromDict(record, "isInternal", false)
        )
        {
            refIds = ParserUtil.getGuidListFromDict(record, "refIds", null),
            strings = ParserUtil.getStringListFromDict(record, "strings", null),
            removable = ParserUtil.getBooleanFromDict(record, "removable", false),
            turn = ParserUtil.getInt32FromDict(record, "turn", 0),
        };

    public string toString()
    {
        var text = new StringBuilder();
        foreach (var entry in list)
            text.Append(
                CultureInfo.InvariantCulture,
                $"Bonus : {entry.description} - Effect {entry.effect} - Value {entry.value:0.##} - Type : {entry.type}\n"
            );
        return text.ToString();
    }

    public override string ToString() => toString();

    public List<Modificator>.Enumerator GetEnumerator() => list.GetEnumerator();

    IEnumerator<Modificator> IEnumerable<Modificator>.GetEnumerator() => list.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => list.GetEnumerator();
}
