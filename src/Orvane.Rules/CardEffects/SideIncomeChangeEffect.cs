namespace Orvane.Rules;

/// <summary>Changes a treasury at once, or an income as long as it lasts.</summary>
public partial class SideIncomeChangeEffect : CardEffect
{
    public SideIncomeChangeEffect()
    {
        canBeAppliedInBattle = true;
        instantaneous = true;
        possibleTargetTypes = [CardEffectTargetType.Side];
    }

    public QV_NationSide? targetSide { get; set; }
    public bool applyToTreasury { get; set; }

    public bool isRegularIncome => spansSeveralTurns;
}
