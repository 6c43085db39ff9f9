namespace Orvane.Rules;

/// <summary>What a side gains or loses through a region or a structure. The owner marks it once it has been applied.</summary>
public partial class SideResourcesTension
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
        SideResourcesTensionType type, QV_NationSide? side, int goldChange, int vpChange, int tiChange,
        bool applyOnce = false, bool applied = false)
    {
        this.type = type;
        this.side = side;
        this.goldChange = goldChange;
        this.vpChange = vpChange;
        this.tiChange = tiChange;
        this.applyOnce = applyOnce;
        this.applied = applied;
    }

    public void addGold(int n) => goldChange += n;
    public void addVP(int n) => vpChange += n;
    public void addTI(int n) => tiChange += n;

    public SideResourcesTension copy() => (SideResourcesTension)MemberwiseClone();

    public void fromDictionary(Dictionary<string, object?>? dictionary) => throw new NotImplementedException();
    public Dictionary<string, object?> toDictionary() => throw new NotImplementedException();
    public void updateIdModels(ScenarioController sc) => throw new NotImplementedException();

    /// <summary>One entry a side, in the order of their first mention. None for an empty list.</summary>
    public static List<SideResourcesTension>? sumBySide(IReadOnlyCollection<SideResourcesTension>? list)
    {
        if (list is not { Count: > 0 }) return null;
        return list.Where(entry => entry.side is not null).GroupBy(entry => entry.side)
            .Select(ofSide => new SideResourcesTension(SideResourcesTensionType.None, ofSide.Key,
                ofSide.Sum(entry => entry.goldChange), ofSide.Sum(entry => entry.vpChange), 0))
            .ToList();
    }

    public static int sumTIChanges(IEnumerable<SideResourcesTension>? list) =>
        list?.Where(entry => entry.side is not null).Sum(entry => entry.tiChange) ?? 0;
}
