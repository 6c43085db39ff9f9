namespace Orvane.Rules;

public sealed class ConvertUnitsEffect : CardEffect
{
    public ConvertUnitsEffect() => possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.Stacks];
}
