namespace Orvane.Rules;

public sealed class IgnoreTerrainBattleBonusesEffect : CardEffect
{
    public IgnoreTerrainBattleBonusesEffect() => canBeAppliedInBattle = true;
}
