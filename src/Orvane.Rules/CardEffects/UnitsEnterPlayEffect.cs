namespace Orvane.Rules;

public sealed class UnitsEnterPlayEffect : CardEffect
{
    public UnitsEnterPlayEffect()
    {
        activeUntilPhase = GamePhaseType.Reinforcements;
        possibleTargetTypes = [CardEffectTargetType.Units];
    }
}
