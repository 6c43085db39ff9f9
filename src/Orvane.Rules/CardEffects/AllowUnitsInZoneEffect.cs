namespace Orvane.Rules;

public sealed class AllowUnitsInZoneEffect : CardEffect
{
    public AllowUnitsInZoneEffect() => possibleTargetTypes = [CardEffectTargetType.Units];
}
