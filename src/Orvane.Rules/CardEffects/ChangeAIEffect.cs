namespace Orvane.Rules;

public sealed class ChangeAIEffect : CardEffect;
