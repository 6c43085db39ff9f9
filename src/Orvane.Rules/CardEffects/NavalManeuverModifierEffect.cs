namespace Orvane.Rules;

public sealed class NavalManeuverModifierEffect : CardEffect
{
    public NavalManeuverModifierEffect() => canBeAppliedInBattle = true;
}
