using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules.Tests;

public class UnitTests
{
    [Theory]
    [InlineData(1, 1, false)]
    [InlineData(2, 1, true)]
    [InlineData(3, 2, true)]
    [InlineData(4, 3, false)]
    [InlineData(4, 0, false)]
    public void A_unit_is_weakened_at_about_half_its_strength(int max, int current, bool altered)
    {
        var unit = Some.unit(steps: max);
        unit.setSteps(current);
        unit.pMoralFactorAltered = 1;

        Assert.Equal(altered, unit.isAltered);
        Assert.Equal(altered ? 1 : 3, unit.moral(false));

        unit.category = UnitCategoryType.Leader;
        Assert.Equal(3, unit.moral(false));
    }

    [Theory]
    [InlineData(3, 6, AttackModifier, 7)]
    [InlineData(5, -7, MoraleMalus, 1)]
    [InlineData(1, -3, MoraleMalus, 0)]
    [InlineData(9, 2, AttackModifier, 9)]
    [InlineData(3, 1.9, AttackModifier, 4)]
    [InlineData(3, -1.9, AttackModifier, 2)]
    [InlineData(2, 6, LandAttackModifier, 8)]
    [InlineData(2, 6, SeaAttackModifier, 2)]
    public void General_bonuses_are_limited_before_domain_bonuses_are_added(
        int attack,
        double bonus,
        ModificatorEffectType effect,
        int expected
    )
    {
        var unit = Some.unit(attack: attack);
        unit.addModificator(Some.modificator(effect, bonus));

        Assert.Equal(expected, unit.combatFactor(DomainType.Land, BattleRole.Attacker, true));
        Assert.Equal(attack, unit.combatFactor(DomainType.Land, BattleRole.Attacker, false));
        Assert.Equal(0, unit.combatFactor(DomainType.Sea, BattleRole.Attacker, true));
        Assert.Equal(0, unit.combatFactor(DomainType.Land, BattleRole.Both, true));
    }

    [Fact]
    public void The_power_of_a_unit_counts_elite_attacks_twice_and_transports_hardly()
    {
        var elite = Some.unit(attack: 3, moral: 2);
        elite.setElite(true);
        var cavalry = Some.unit(attack: 2, moral: 1);
        cavalry.role = UnitRoleType.Cavalry;
        cavalry.isHeavy = true;
        var transport = Some.unit(domain: DomainType.Sea, attack: 1, moral: 1);
        transport.transportCapacity = 3;

        Assert.Equal(8, elite.powerIndex(DomainType.Land, BattleRole.Attacker));
        Assert.Equal(5, cavalry.powerIndex(DomainType.Land, BattleRole.Attacker));
        Assert.Equal(0, transport.powerIndex(DomainType.Sea, BattleRole.Attacker));
    }

    [Theory]
    [InlineData(3, false, "MoveModifier:-2", 1, 3)]
    [InlineData(4, false, "SupplyPenalty:-1 GenericMoveModifier:2", 3, 4)]
    [InlineData(1, false, "SupplyPenalty:-1 GenericMoveModifier:2", 3, 1)]
    [InlineData(4, true, "SupplyPenalty:-1", 1, int.MaxValue)]
    [InlineData(4, false, "UnlimitedMove:1", int.MaxValue, 4)]
    [InlineData(4, true, "EmptyMoveModifier:0", 0, 0)]
    [InlineData(4, false, "LockMoveModifier:1 LockMoveModifier:0", 4, 4)]
    [InlineData(4, false, "LockMoveModifier:0 LockMoveModifier:1", 0, 0)]
    [InlineData(2, false, "MoveModifier:-5", 0, 2)]
    public void Modifiers_change_the_move_points_of_a_unit(double range, bool infinite, string modifiers, double with, double without)
    {
        var unit = Some.unit(range: range);
        unit.infiniteMovement = infinite;
        foreach (var modifier in modifiers.Split(' '))
            unit.addModificator(
                Some.modificator(Enum.Parse<ModificatorEffectType>(modifier.Split(':')[0]), int.Parse(modifier.Split(':')[1]))
            );

        Assert.Equal(with, unit.moveRange(true));
        Assert.Equal(without, unit.moveRange(false));
    }

    [Fact]
    public void A_unit_that_has_moved_can_move_again_next_turn()
    {
        var unit = Some.unit();
        unit.moved(2);
        Assert.True(unit.hasMoved);

        unit.resetMove();
        Assert.False(unit.hasMoved);
        Assert.Equal(3, unit.moveRange(true));
    }

    [Fact]
    public void A_unit_without_supply_gets_one_penalty_and_later_dies()
    {
        var unit = Some.unit();
        unit.isSupplyDependant = true;
        var landing = Some.unit();
        landing.isSupplyDependant = true;
        landing.addMoveDomain(DomainType.Sea, false);

        foreach (var (turn, dies) in new[] { (5, false), (6, false), (7, true) })
        {
            unit.setSupplied(false, turn, 2, out bool starved);
            landing.setSupplied(false, turn, 2, out bool landingStarved);
            Assert.Equal(dies, starved);
            Assert.False(landingStarved);
        }
        Assert.Equal(1, unit.modificatorCount);
        Assert.Equal(1, landing.modificatorCount);
        Assert.Equal(1, unit.lifeExpectancy(6, 2));

        unit.setSupplied(true, 8, 2, out _);
        Assert.True(unit.isSupplied());
    }

    [Fact]
    public void A_refill_of_strength_points_can_be_taken_back_once()
    {
        var unit = Some.unit(steps: 4);
        unit.setSteps(2);
        unit.refillMaxSteps();
        unit.refillMaxSteps();
        Assert.Equal(4, unit.stepsCurrent);

        unit.undoRefillMaxSteps();
        unit.undoRefillMaxSteps();
        Assert.Equal(2, unit.stepsCurrent);
    }

    [Fact]
    public void Dead_units_keep_only_their_abilities_and_modifiers_of_their_death_and_price()
    {
        var unit = Some.unit(steps: 4);
        unit.searchBonus = unit.siegeBonus = true;
        unit.pProductionCost = new BasicResources(10, 1);
        unit.addModificator(Some.modificator(UnitProdCostAdd, -3));
        unit.addModificator(Some.modificator(UnitProdCostAddPercent, 50));
        unit.addModificator(Some.modificator(AttackModifier, 2));
        Assert.Equal(10, unit.productionCost.income);

        unit.takeHit(5);
        unit.setDead(true);
        unit.reset();

        Assert.True(unit.isFullHealth);
        Assert.Equal(
            [UnitDestroyedOnce, UnitProdCostAdd, UnitProdCostAddPercent, SearchBonus, SiegeBonus],
            unit.getModificators().Select(modifier => modifier.effect)
        );
    }

    [Fact]
    public void A_transporter_takes_what_fits_and_nothing_twice()
    {
        QV_Unit ship = Some.transport(4),
            heavy = Some.passenger(2),
            light = Some.passenger(1),
            late = Some.passenger(1);
        ship.addVirtualLoad(1);

        var refused = ship.addTransportedUnit(Some.stack(heavy, light, late));

        Assert.Equal([late], refused);
        Assert.Equal(0, ship.freeTransportCapacity);
        Assert.False(ship.addTransportedUnit(light));
        Assert.False(ship.canTransport(ship));

        heavy.removeFromHost();
        light.removeFromHost();
        Assert.Null(ship.transportedUnits);
        Assert.Equal(ship, heavy.lastTransporter);
        Assert.False(heavy.insideHost);
    }

    [Fact]
    public void A_unit_that_changes_ships_is_aboard_only_the_new_one()
    {
        QV_Unit first = Some.transport(),
            second = Some.transport(),
            unit = Some.passenger();
        first.addTransportedUnit(unit);
        second.addTransportedUnit(unit);
        first.removeTransportedUnit(unit);

        Assert.Equal(0, first.transportedCount);
        Assert.Equal(1, second.transportedCount);
        Assert.True(unit.insideTransport);
    }

    [Fact]
    public void The_console_lists_the_values_of_a_unit()
    {
        var lines = Some.unit().log().Split('\n');

        Assert.True(lines.Length > 100);
        Assert.Contains("Nation..............................No Nation", lines);
        Assert.Contains("Combat Factor Land (Atk)............3 / 3", lines);
    }
}
