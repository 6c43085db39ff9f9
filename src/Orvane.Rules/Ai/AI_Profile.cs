using System.Globalization;

namespace Orvane.Rules;

/// <summary>What a computer side, or one of its units, wants: a role, and the regions that matter to it.</summary>
public class AI_Profile
{
    public AI_Profile() { }

    public AI_Profile(AI_Role role) => (aiRole, roleName) = (role, role.roleName);

    public int gameTurnUpdated { get; set; }

    /// <summary>The name of the role. The side that gets this profile looks up the name in its own table of roles.</summary>
    public string roleName { get; private set; } = AI_Behaviour.defaultRole;

    public AI_Role aiRole
    {
        get => field ??= new AI_Role();
        set;
    }
    public Dictionary<Guid, int> regionInterestPoints { get; } = [];
    public Dictionary<string, float> areaAttractionPoints { get; } = [];
    public Dictionary<Guid, float> theaterAttractionPoints { get; } = [];
    public int maxRegionInterestPoint { get; private set; }

    public void setGameTurnUpdated(int currentGameTurn) => gameTurnUpdated = currentGameTurn;

    public void loadFromDictionary(Dictionary<string, object?>? parser, out List<Guid> matchingUnits)
    {
        matchingUnits = ParserUtil.getGuidListFromDict(parser, "units", null)?.FindAll(id => id != Guid.Empty) ?? [];
        roleName = ParserUtil.getStringFromDict(parser, "role", AI_Behaviour.defaultRole).ToLowerInvariant();
        if (records(parser, "regionInterestPoints") is { } regions)
        {
            foreach (var (region, points) in regions)
                if (ParserUtil.toGuid(region, Guid.Empty) is var id && id != Guid.Empty)
                    regionInterestPoints[id] = points is long or int ? (int)number(points) : 0;
            maxRegionInterestPoint = Math.Max(0, regionInterestPoints.Values.DefaultIfEmpty().Max());
        }
        foreach (var (area, points) in records(parser, "areaAttractionPoints") ?? [])
            areaAttractionPoints[area] = number(points);
        foreach (var (theater, points) in records(parser, "theaterAttractionPoints") ?? [])
            if (ParserUtil.toGuid(theater, Guid.Empty) is var id && id != Guid.Empty)
                theaterAttractionPoints[id] = number(points);
    }

    static Dictionary<string, object?>? records(Dictionary<string, object?>? parser, string key) =>
        ParserUtil.getFromDict<Dictionary<string, object?>>(parser, key);

    static float number(object? value) => value is IConvertible and not string ? Convert.ToSingle(value, CultureInfo.InvariantCulture) : 0;

    /// <summary>How much the profile wants this region. The values of areas and theatres only multiply the interest in the region itself,
    /// so the result is 0 if the profile does not name the region.</summary>
    public float getZoneAttractionScore(QV_Region region)
    {
        if (!regionInterestPoints.TryGetValue(region.id, out int interest))
            return 0;
        float score = (float)interest / Math.Max(maxRegionInterestPoint, 1);
        foreach (string area in region.areas ?? [])
            score *= areaAttractionPoints.GetValueOrDefault(area, 1);
        if (theaterAttractionPoints.Count > 0)
            foreach (var theater in GM.theaters[region])
                score *= theaterAttractionPoints.GetValueOrDefault(theater.id, 1);
        return score;
    }
}
