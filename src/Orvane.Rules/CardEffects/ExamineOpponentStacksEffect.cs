namespace Orvane.Rules;

public sealed class ExamineOpponentStacksEffect : CardEffect
{
    public ExamineOpponentStacksEffect() => possibleTargetTypes = [CardEffectTargetType.Sides];
}
