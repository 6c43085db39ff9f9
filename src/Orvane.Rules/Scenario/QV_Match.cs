namespace Orvane.Rules;

/// <summary>The match to which a war belongs. Its id is the same on the devices of all players.</summary>
public class QV_Match : QV_CoreModel
{
    public QV_Match() { }

    public QV_Match(Guid id, Guid scenario)
        : base(id) => scenarioId = scenario;

    public Guid scenarioId { get; set; }
    public MatchType type { get; set; } = MatchType.Local;
    public MatchStatus status { get; set; } = MatchStatus.None;

    /// <summary>The folders of the saves that belong to the match.</summary>
    public List<string>? savesPath { get; set; }

    public void addSave(string dir)
    {
        if (Directory.Exists(dir))
            (savesPath ??= []).Add(dir);
    }

    public static QV_Match? getMatchWithId(IEnumerable<QV_Match>? list, Guid id) => list?.FirstOrDefault(match => match.id == id);

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        record["name"] = name;
        record["status"] = status.ToString();
        record["type"] = type.ToString();
        record["scenarioId"] = scenarioId.ToString();
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (!base.fromDictionary(dictionary))
            return false;
        status = ParserUtil.getEnumFromDict(dictionary, "status", status);
        type = ParserUtil.getEnumFromDict(dictionary, "type", type);
        scenarioId = ParserUtil.getGuidFromDict(dictionary, "scenarioId", scenarioId);
        return true;
    }
}
