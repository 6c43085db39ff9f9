namespace Orvane.Rules;

public sealed class CancelConnectionBattleEffect : CardEffect
{
    public CancelConnectionBattleEffect() => canBeAppliedInBattle = true;
}
