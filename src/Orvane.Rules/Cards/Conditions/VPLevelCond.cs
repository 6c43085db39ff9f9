namespace Orvane.Rules;

public sealed class VPLevelCond() : SideLevelCondition("minVP", "maxVP")
{
    protected override int valueOf(QV_NationSide side) => side.victoryPoints;
}
