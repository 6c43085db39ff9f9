namespace Orvane.Rules;

public sealed class ResourceLevelCond() : SideLevelCondition("minLevel", "maxLevel")
{
    public ResourceType resourceType { get; private set; }

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        resourceType = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(parameters, "resourceType", ""), ResourceType.Gold);
        return base.fromDictionary(parameters);
    }

    protected override int valueOf(QV_NationSide side) => resourceType == ResourceType.Gold ? side.treasury : side.victoryPoints;
}
