namespace Orvane.Rules;

public sealed class SetStructureIncomeEffect : CardEffect
{
    public SetStructureIncomeEffect() => possibleTargetTypes = [CardEffectTargetType.Structures];
}
