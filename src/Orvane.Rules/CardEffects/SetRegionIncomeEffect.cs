namespace Orvane.Rules;

public sealed class SetRegionIncomeEffect : CardEffect
{
    public SetRegionIncomeEffect() => possibleTargetTypes = [CardEffectTargetType.Regions];
}
