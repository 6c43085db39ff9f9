namespace Orvane.Rules;

public sealed class AddUnitTransporterEffect : CardEffect
{
    public AddUnitTransporterEffect()
    {
        activeUntilPhase = GamePhaseType.Reinforcements;
        possibleTargetTypes = [CardEffectTargetType.Units];
    }
}
