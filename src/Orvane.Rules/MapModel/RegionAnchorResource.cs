namespace Orvane.Rules;

public class RegionAnchorResource : RegionAnchor
{
    public RegionAnchorResource()
        : base(RegionAnchorType.Resource) { }

    public int victoryPoints { get; set; }
    public int treasury { get; set; }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (treasury != 0)
            record["resourceTreasury"] = treasury;
        if (victoryPoints != 0)
            record["resourceVP"] = victoryPoints;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null || !base.fromDictionary(dictionary))
            return false;
        treasury = ParserUtil.getInt32FromDict(dictionary, "resourceTreasury", 0);
        victoryPoints = ParserUtil.getInt32FromDict(dictionary, "resourceVP", 0);
        return true;
    }
}
