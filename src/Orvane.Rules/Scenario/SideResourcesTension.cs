namespace Orvane.Rules;

/// <summary>The gold, victory points and tension that a side gains or loses with a region or a structure. The region or structure sets
/// `applied` when they have been credited.</summary>
public class SideResourcesTension
{
    public SideResourcesTensionType type { get; set; }
    public QV_NationSide? side { get; private set; }
    public int goldChange { get; private set; }
    public int vpChange { get; private set; }
    public int tiChange { get; private set; }
    public bool applyOnce { get; set; }
    public bool applied { get; set; }

    public SideResourcesTension(SideResourcesTensionType type) => this.type = type;

    public SideResourcesTension(
        SideResourcesTensionType type,
        QV_NationSide? side,
        int goldChange,
        int vpChange,
        int tiChange,
        bool applyOnce = false,
        bool applied = false
    )
    {
        this.type = type;
        this.side = side;
        this.goldChange = goldChange;
        this.vpChange = vpChange;
        this.tiChange = tiChange;
        this.applyOnce = applyOnce;
        this.applied = applied;
    }

    public SideResourcesTension copy() => (SideResourcesTension)MemberwiseClone();

    public void fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return;
        type = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(dictionary, "type", ""), type);
        side = new QV_NationSide { id = ParserUtil.getGuidFromDict(dictionary, "sideId", side?.id ?? Guid.Empty) };
        vpChange = ParserUtil.getInt32FromDict(dictionary, "pvChange", vpChange);
        tiChange = ParserUtil.getInt32FromDict(dictionary, "tiChange", tiChange);
        goldChange = ParserUtil.getInt32FromDict(dictionary, "goldChange", goldChange);
        applyOnce = ParserUtil.getBooleanFromDict(dictionary, "applyOnce", applyOnce);
        applied = ParserUtil.getBooleanFromDict(dictionary, "applied", applied);
    }

    public Dictionary<string, object?> toDictionary()
    {
        var record = new Dictionary<string, object?> { ["type"] = type };
        if (side != null)
            record["sideId"] = side.id;
        record["pvChange"] = vpChange;
        record["tiChange"] = tiChange;
        record["goldChange"] = goldChange;
        record["applyOnce"] = applyOnce;
        if (applied)
            record["applied"] = true;
        return record;
    }

    public void updateIdModels(ScenarioController sc) => side = side == null || side.id == Guid.Empty ? null : sc.nationSides.get(side.id);

    /// <summary>Adds up what each side gains and loses, without the tension. Returns one entry for each side, in the order in which the
    /// sides first appear. Null for an empty list.</summary>
    public static List<SideResourcesTension>? sumBySide(IReadOnlyCollection<SideResourcesTension>? list)
    {
        if (list is not { Count: > 0 })
            return null;
        return list.Where(entry => entry.side != null)
            .GroupBy(entry => entry.side)
            .Select(ofSide => new SideResourcesTension(
                SideResourcesTensionType.None,
                ofSide.Key,
                ofSide.Sum(entry => entry.goldChange),
                ofSide.Sum(entry => entry.vpChange),
                0
            ))
            .ToList();
    }

    public static int sumTIChanges(IEnumerable<SideResourcesTension>? list) =>
        list?.Where(entry => entry.side != null).Sum(entry => entry.tiChange) ?? 0;
}
