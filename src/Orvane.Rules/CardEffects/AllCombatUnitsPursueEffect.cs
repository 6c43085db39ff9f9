namespace Orvane.Rules;

public sealed class AllCombatUnitsPursueEffect : CardEffect
{
    public AllCombatUnitsPursueEffect() => canBeAppliedInBattle = true;
}
