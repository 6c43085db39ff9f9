namespace Orvane.Rules;

/// <summary>Tests whether the card's side attacks or defends.</summary>
public sealed class PlayerRoleCond : BattleCondition
{
    public BattleRole role { get; private set; }

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        role = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(parameters, "role", ""), BattleRole.None);
        return parameters != null;
    }

    protected override bool evaluate(BattleRole ownRole, ScenarioController sc, BattleController bc) =>
        ownRole != BattleRole.None && ownRole == role;
}
