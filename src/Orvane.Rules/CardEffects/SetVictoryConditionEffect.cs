namespace Orvane.Rules;

public sealed class SetVictoryConditionEffect : CardEffect
{
    public SetVictoryConditionEffect() => duration = new(CardEffectDurationType.Permanent);
}
