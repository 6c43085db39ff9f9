using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules;

public partial class ZUN_PhaseSiege
{
    const int crowdedSteps = 5,
        perSiegeLeader = 2,
        mostSiegeLeaders = 2;

    /// <summary>Computes everything that changes the surrender value, and lists it in the modifiers of
    /// the phase for the player to read.</summary>
    public void updateBonus(ScenarioController sc)
    {
        // Removes the modifiers of the last calculation. Those that cards in play have placed on the phase remain.
        modificators?.clear(force: false);
        cardSurrenderModificator = getModificators().sumAsInt(SiegeCardModifier);
        surrenderModificator = 0;

        foreach (var rule in applying(StructureSiegeModifier, sc))
        {
            cardSurrenderModificator += rule.valueAsInt();
            addModificator(new Modificator(rule) { removable = true });
        }

        addBonus(SiegeUnitModifier, engineers(attackers) - engineers(defenders), "SiegeBonus_SiegeUnits");
        addBonus(SiegeArtilleryModifier, attackers.countFor(UnitRoleType.Artillery) > 0 ? 1 : 0, "SiegeBonus_ArtilleryUnits_Besieger");
        addBonus(SiegeArtilleryModifier, defenders.countFor(UnitRoleType.Artillery) > 0 ? -1 : 0, "SiegeBonus_ArtilleryUnits_Besieged");
        addBonus(SiegeUnitSuperiorityBonus, crowding(defenders).bonus, "SiegeBonus_Overcrowding");
        addBonus(SiegeLeaderAttackerBonus, ofLeaders(attackerSiegeLeaders), "SiegeBonus_BesiegerLeaderIsSiege");
        addBonus(SiegeLeaderInStructureBonus, -ofLeaders(defenderSiegeLeaders), "SiegeBonus_BesiegedLeaderIsSiege");
    }

    /// <summary>The number of strength points in a garrison, and how much they help the besieger, because a crowded fortress surrenders
    /// sooner.</summary>
    public static (int steps, int bonus) crowding(QV_UnitStack garrison)
    {
        int steps = garrison.withCategory(UnitCategoryType.Combat).withMoveDomain(DomainType.Land).stepCount;
        return (steps, steps / crowdedSteps);
    }

    IEnumerable<Modificator> applying(ModificatorEffectType effect, ScenarioController sc) =>
        structure?.modificatorsFor(sc.players.current?.nationSide, effect) ?? [];

    static int engineers(QV_UnitStack units) => units.siegeUnits().withoutCategory(UnitCategoryType.Leader).count;

    static int ofLeaders(QV_UnitStack leaders) => perSiegeLeader * Math.Min(leaders.count, mostSiegeLeaders);

    void addBonus(ModificatorEffectType effect, int value, string key)
    {
        if (value == 0)
            return;
        surrenderModificator += value;
        addModificator(
            new Modificator(
                effect,
                value > 0 ? ModificatorType.Bonus : ModificatorType.Malus,
                ModificatorDurationType.NextPhase,
                key,
                value,
                GamePhaseType.Siege,
                isInternal: false
            )
        );
    }
}
