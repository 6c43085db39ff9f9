namespace Orvane.Rules;

public sealed class ExtraBattleLossEffect : CardEffect
{
    public ExtraBattleLossEffect() => canBeAppliedInBattle = true;
}
