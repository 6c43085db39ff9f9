namespace Orvane.Rules;

public sealed class StructureSiegeModifierEffect : CardEffect
{
    public StructureSiegeModifierEffect() => canBeAppliedInSiege = true;
}
