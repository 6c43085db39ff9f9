namespace Orvane.Rules;

/// <summary>Restores weakened units, and again in every reinforcement phase while it lasts.</summary>
public partial class HealUnitsEffect : CardEffect
{
    public HealUnitsEffect() => possibleTargetTypes = [CardEffectTargetType.Units];
}
