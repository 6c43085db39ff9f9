namespace Orvane.Rules;

public sealed class SkipPhaseEffect : CardEffect;
