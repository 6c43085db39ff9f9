namespace Orvane.Rules;

public sealed class CreateStructureEffect : CardEffect;
