namespace Orvane.Rules;

/// <summary>Tests whether the opponent in the battle is one of the listed sides.</summary>
public sealed class OpponentIdentityCond : BattleCondition
{
    public List<QV_NationSide> sides { get; private set; } = [];

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        sides = ParserUtil.createModelListFromDict<QV_NationSide>(parameters, "sideIds") ?? [];
        return parameters != null;
    }

    public override void updateIdModels(ScenarioController sc) => Placeholder.resolve(sides, id => sc.nationSides[id]);

    protected override bool evaluate(BattleRole ownRole, ScenarioController sc, BattleController bc) =>
        ownRole switch
        {
            BattleRole.Attacker => isListed(sc.nationSides.sideFor(bc.defender.units.nation)),
            BattleRole.Defender => isListed(sc.nationSides.sideFor(bc.attacker.units.nation)),
            _ => false,
        };

    bool isListed(QV_NationSide? side) => side != null && sides.Contains(side);
}
