namespace Orvane.App;

/// <summary>Shows units as small counters in rows, with their strength points below. The player cannot choose them.</summary>
sealed class UnitRanks : Grid
{
    public UnitRanks(IEnumerable<QV_Unit> units, int columns, float apart = 14, float part = 1, bool showsLoad = true)
    {
        this.columns = columns;
        gap = new(apart, 10);
        foreach (var unit in units)
        {
            var counter = new UnitFace(UnitForm.Counter) { scale = new(part), pivot = Anchor.topLeft };
            counter.show(unit);
            var pips = new StepPips { anchor = Anchor.top, maxWidth = 46 * part };
            pips.show(unit);
            children.Add(
                new Column
                {
                    gap = 5,
                    width = 50 * part,
                    tipContent = () => UnitTips.of(new(unit), showsLoad: showsLoad),
                    children =
                    {
                        new Node { size = new Vector2(48, 46) * part, children = { counter } },
                        pips,
                    },
                }
            );
        }
    }
}
