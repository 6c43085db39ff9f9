namespace Orvane.Rules;

/// <summary>Pays a side for the regions that it holds in a zone.</summary>
public partial class ExtraRegionIncomeEffect : CardEffect
{
    public ExtraRegionIncomeEffect() => possibleTargetTypes = [CardEffectTargetType.Regions];

    public MapZone? zone { get; set; }
    public int extraIncome { get; set; }
    public int everyNRegions { get; set; }

    public bool isRegularIncome => spansSeveralTurns;
}
