namespace Orvane.Rules;

/// <summary>Always true, because cards are played before the winner is known. Side and outcome are not tested: the player
/// reads them in the text of the card.</summary>
public sealed class VictoryCond : CardCondition
{
    public QV_NationSide? side { get; private set; }
    public BattleOutcome battleOutcome { get; private set; }

    public override bool fromDictionary(Dictionary<string, object?>? parameters)
    {
        side = Placeholder.from<QV_NationSide>(parameters, "sideId");
        battleOutcome = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(parameters, "outcome", ""), BattleOutcome.Victory);
        return parameters != null;
    }

    public override void updateIdModels(ScenarioController sc) => side = sc.nationSides.registered(side);

    public override bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc) => true;
}
