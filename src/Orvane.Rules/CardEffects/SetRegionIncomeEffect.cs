namespace Orvane.Rules;

/// <summary>Changes the income of land regions.</summary>
public sealed class SetRegionIncomeEffect : IncomeOfPlacesEffect<QV_Region>
{
    public SetRegionIncomeEffect() => possibleTargetTypes = [CardEffectTargetType.Regions];

    protected override List<QV_Region>? candidates() => regionSelection?.regions(DomainType.Land).toList;

    protected override int baseIncome(QV_Region place) => place.baseIncome;

    protected override (ModificatorEffectType, string) change =>
        (ModificatorEffectType.RegionIncomeChange, "CardModificator_SetRegionIncome");
}
