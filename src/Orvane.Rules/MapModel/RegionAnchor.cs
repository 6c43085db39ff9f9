using System.Numerics;

namespace Orvane.Rules;

/// <summary>A slot of a region, with a position on the map.</summary>
public class RegionAnchor : QV_CoreModel
{
    public RegionAnchor() { }

    public RegionAnchor(RegionAnchorType type) => this.type = type;

    public RegionAnchorType type { get; set; }
    public virtual Vector3 regionPosition { get; set; }
    public virtual Vector3 mapPosition { get; set; }
    public bool selected { get; set; }

    /// <summary>Whether the slot is in use. Otherwise it is treated as if it did not exist.</summary>
    public bool enabled { get; set; } = true;

    /// <summary>Whether the files of the scenario contain this slot. Such a slot stays when it is empty. Others are removed.</summary>
    public bool isDefaultAnchor { get; set; }

    public virtual void updateIdModels(ScenarioController sc) { }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        record["enabled"] = enabled;
        if (isDefaultAnchor)
            record["isDefaultAnchor"] = true;
        record["position"] = ParserUtil.vector2ToDict(new Vector2(regionPosition.X, regionPosition.Y));
        if (type != RegionAnchorType.Undefined)
            record["type"] = type.ToString();
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null || !base.fromDictionary(dictionary))
            return false;
        regionPosition = ParserUtil.getVector3FromDict(dictionary, "position", regionPosition);
        mapPosition = regionPosition;
        enabled = ParserUtil.getBooleanFromDict(dictionary, "enabled", enabled);
        isDefaultAnchor = ParserUtil.getBooleanFromDict(dictionary, "isDefaultAnchor", isDefaultAnchor);
        return true;
    }

    public virtual string toString() =>
        $"Region Pos {regionPosition}, Map Pos {mapPosition}, Type {type}, Enabled {enabled}, Selected {selected}";
}
