namespace Orvane.Rules;

/// <summary>How much income bombs have cost the region and its structure.</summary>
public class RegionAnchorBombed : RegionAnchor
{
    public RegionAnchorBombed()
        : base(RegionAnchorType.Bombed) { }

    public int bombedCountStructure { get; set; }
    public int bombedCountRegion { get; set; }
    public int bombedCount => bombedCountStructure + bombedCountRegion;

    /// <summary>Divides the damage between structure and region. The structure takes it first, the region the rest. Neither loses more than
    /// its income.</summary>
    public void set(QV_Region region, int count)
    {
        if (region.structure is { productionIncome: > 0 } structure)
        {
            bombedCountStructure = Math.Min(structure.productionIncome, count);
            count -= bombedCountStructure;
        }
        bombedCountRegion = Math.Min(Math.Max(region.income, 0), count);
    }

    public void add(QV_Region region, int count)
    {
        // Old and new damage are divided again. Otherwise a structure that has no income any more would keep its old share.
        count += bombedCount;
        bombedCountStructure = bombedCountRegion = 0;
        set(region, count);
    }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (bombedCountRegion != 0)
            record["bombedCountRegion"] = bombedCountRegion;
        if (bombedCountStructure != 0)
            record["bombedCountStructure"] = bombedCountStructure;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null || !base.fromDictionary(dictionary))
            return false;
        bombedCountRegion = ParserUtil.getInt32FromDict(dictionary, "bombedCountRegion", 0);
        bombedCountStructure = ParserUtil.getInt32FromDict(dictionary, "bombedCountStructure", 0);
        return true;
    }
}
