namespace Orvane.Rules;

public sealed class ExtraRegionIncomeEffect : CardEffect
{
    public ExtraRegionIncomeEffect() => possibleTargetTypes = [CardEffectTargetType.Regions];
}
