namespace Orvane.Rules;

public sealed class AttackChangeEffect : CardEffect
{
    public AttackChangeEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes = [CardEffectTargetType.Units, CardEffectTargetType.Stacks, CardEffectTargetType.UnitsEngagedInBattle, CardEffectTargetType.PreviousTarget];
    }

    /// <summary>The combat domains whose attack is changed.</summary>
    public List<DomainType> combatDomains { get; set; } = [];

    public void applyToUnit(QV_Unit unit, bool firstRound)
    {
        foreach (var domain in combatDomains)
        {
            if (domain is DomainType.None or DomainType.All || !unit.hasCombatDomain(domain)) continue;
            int value = valueChange?.getModificatorValue(unit.combatFactor(domain, BattleRole.Attacker, false)) ?? 0;
            if (value == 0) continue;
            unit.addModificator(new Modificator(effectFor(domain, firstRound), value > 0 ? ModificatorType.Bonus : ModificatorType.Malus,
                ModificatorDurationType.Permanent, getModificatorDesc($"CardModificator_{domain}CF"), value, GamePhaseType.Battle, id, false)
            { removable = false });
        }
    }

    static ModificatorEffectType effectFor(DomainType domain, bool firstRound) => domain switch
    {
        DomainType.Land when firstRound => ModificatorEffectType.LandAttackModifierFirstRound,
        DomainType.Sea when firstRound => ModificatorEffectType.SeaAttackModifierFirstRound,
        DomainType.Air when firstRound => ModificatorEffectType.AirAttackModifierFirstRound,
        DomainType.Space when firstRound => ModificatorEffectType.SpaceAttackModifierFirstRound,
        _ => Modificator.getUnitEffectForCombatDomain(domain),
    };
}
