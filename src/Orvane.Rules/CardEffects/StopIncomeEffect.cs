namespace Orvane.Rules;

public sealed class StopIncomeEffect : CardEffect;
