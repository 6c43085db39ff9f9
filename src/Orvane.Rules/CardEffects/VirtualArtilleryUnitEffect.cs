namespace Orvane.Rules;

public sealed class VirtualArtilleryUnitEffect : CardEffect
{
    public VirtualArtilleryUnitEffect() => canBeAppliedInBattle = true;
}
