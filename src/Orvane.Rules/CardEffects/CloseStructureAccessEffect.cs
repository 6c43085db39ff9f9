namespace Orvane.Rules;

public sealed class CloseStructureAccessEffect : CardEffect
{
    public CloseStructureAccessEffect() => possibleTargetTypes = [CardEffectTargetType.Structures];
}
