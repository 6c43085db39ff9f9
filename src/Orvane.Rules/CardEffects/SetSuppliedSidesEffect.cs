namespace Orvane.Rules;

public sealed class SetSuppliedSidesEffect : CardEffect;
