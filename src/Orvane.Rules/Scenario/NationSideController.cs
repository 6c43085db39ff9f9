namespace Orvane.Rules;

/// <summary>The sides of a war and, through them, its nations.</summary>
public class NationSideController() : ModelRegistry<QV_NationSide>("nationSides")
{
    public void addNationSide(QV_NationSide? side)
    {
        if (side != null && !contains(side))
            register(side);
    }

    protected override QV_NationSide create(Guid id, Dictionary<string, object?> entry) => new(id);

    public List<QV_NationSide> toList => [.. this];
    public List<QV_Nation> toNationList => [.. this.SelectMany(side => side.nations)];

    public QV_NationSide? get(Guid id) => this[id];

    public QV_NationSide? sideFor(QV_Nation? nation)
    {
        if (nation == null)
            return null;
        foreach (var side in this)
            if (side.contains(nation))
                return side;
        return null;
    }

    public QV_NationSide? sideFor(QV_UnitStack? stack) => stack == null || stack.count == 0 ? null : sideFor(stack.nation);

    public QV_NationSide? sideFor(QV_Region? region) => region == null ? null : region.nationSide ?? sideFor(region.nation);

    public QV_NationSide? sideFor(string name) => this.FirstOrDefault(side => side.name == name);

    /// <summary>The sides of the nations, each side once, in the order in which they are found.</summary>
    public List<QV_NationSide>? sidesFor(IReadOnlyCollection<QV_Nation>? nations) =>
        nations is null or { Count: 0 } ? null : [.. nations.Select(sideFor).OfType<QV_NationSide>().Distinct()];

    public QV_Nation? nationFor(Guid id)
    {
        foreach (var side in this)
            if (side[id] is { } nation)
                return nation;
        return null;
    }

    public int indexOf(QV_NationSide? ns) => ns == null ? -1 : toList.IndexOf(ns);

    /// <summary>Returns the side after the one with this index. After the last side comes the first one again.</summary>
    public QV_NationSide? next(int index) => this[index + 1] ?? this[0];

    public QV_NationSide? enemy(QV_NationSide? side) => next(indexOf(side));

    public bool sameSide(QV_Nation? nationA, QV_Nation? nationB) => sideFor(nationA) is { } side && side == sideFor(nationB);

    public bool sameSide(QV_Nation? nationA, QV_UnitStack? nationB) => sameSide(nationA, firstNation(nationB));

    static QV_Nation? firstNation(QV_UnitStack? stack) => stack is { count: > 0 } ? stack[0]?.nation : null;

    /// <summary>Moves each nation to the side that the save names for it, because nations may have changed sides before the war was
    /// saved.</summary>
    public override void updateIdModels(ScenarioController sc)
    {
        var free = toNationList;
        foreach (var side in this)
        {
            if (side.nationsFromSave is { } saved)
            {
                side.clear();
                foreach (var id in saved)
                {
                    int index = free.FindIndex(nation => nation.id == id);
                    if (index < 0)
                        continue;
                    side.addNation(free[index]);
                    free.RemoveAt(index);
                }
                side.clearNationsFromSave();
            }
            side.updateIdModels(sc);
        }
    }
}
