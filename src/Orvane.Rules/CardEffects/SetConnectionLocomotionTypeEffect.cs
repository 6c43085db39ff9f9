namespace Orvane.Rules;

public sealed class SetConnectionLocomotionTypeEffect : CardEffect
{
    public SetConnectionLocomotionTypeEffect() => duration = new(CardEffectDurationType.Permanent);
}
