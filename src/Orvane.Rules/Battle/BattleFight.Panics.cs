namespace Orvane.Rules;

public sealed partial class BattleFight
{
    /// <summary>Lets cards cancel some of the damage before units take it.</summary>
    async Task cancelDamages()
    {
        foreach (var role in bothRoles)
            if (battle.playerHasPanic(role) && battle.playerHasPanicToCancel(role))
                cancel(battle.cancelPanics, role);
        foreach (var role in bothRoles)
            if (battle.playerHasDeath(role) && battle.playerHasStepLossesToCancel(role))
                cancel(battle.cancelStepLosses, role);
        await table.show();
    }

    void cancel(Func<BattleRole, CardController?, int> damage, BattleRole role)
    {
        damage(role, sc.cards);
        tellDamage(role);
        sc.cards.shakeRecentlyActiveCards(table);
    }

    // The sides choose one after the other, even if two players share the screen. Otherwise the result would depend on who chooses faster.
    async Task dealPanics()
    {
        if (!battle.playerHasPanic(BattleRole.Attacker) && !battle.playerHasPanic(BattleRole.Defender))
            return;
        await begin(BattlePhaseType.Panic);
        foreach (var role in bothRoles)
            if (battle.playerHasPanic(role))
                await dealPanics(role);
        await table.show();
    }

    async Task dealPanics(BattleRole role)
    {
        int inTheAir = battle.playerPanicToDistributeCount(role, DomainType.Air);
        int below = battle.playerPanicToDistributeCount(role) - inTheAir;
        var candidates = battle.playerCombatUnits(role, withPanic: false, withDead: false)!.canPanicUnits();

        // Units with the lowest morale panic first. If several units have the same morale, a human player chooses between them.
        var offered = new QV_UnitStack();
        int open =
            panicSome(role, candidates.withMainMoveDomain(DomainType.Air), inTheAir, DomainType.Air, offered)
            + panicSome(role, candidates.withoutMainMoveDomain(DomainType.Air), below, battle.domain, offered);
        setPanics(role, open);

        for (; open > 0; setPanics(role, --open))
        {
            var question = new UnitToPanic(battle, role, offered, open);
            await table.answer(question, battle[role].player!);
            offered.removeUnit(question.unit);
            panic(role, question.unit!);
        }
    }

    void setPanics(BattleRole role, int open)
    {
        battle.setPlayerPanicToDistributeCount(open, role);
        battle.setPlayerAirPanicToDistributeCount(0, role);
        tellDamage(role);
    }

    /// <summary>Makes units panic without asking, as far as possible. If the player must choose between units with the same morale, adds
    /// them to `offered` and returns how many of them must panic. Otherwise returns 0.</summary>
    int panicSome(BattleRole role, QV_UnitStack units, int number, DomainType domain, QV_UnitStack offered)
    {
        int inVain = number - units.count;
        if (number >= units.count || battle.isAI(role))
        {
            if (number > 0)
                foreach (var unit in PhaseBattleAI.panicUnits(units, number, battle.domain, role))
                    panic(role, unit);
            if (inVain > 0)
                table.tell(new PanicsInVain(battle, role, inVain, domain));
            return 0;
        }
        foreach (var equals in units.GroupBy(unit => unit.moral(true)).OrderBy(group => group.Key).Select(group => new QV_UnitStack(group)))
        {
            if (number == 0)
                break;
            if (equals.count > number)
            {
                offered.addUnit(equals);
                return number;
            }
            foreach (var unit in equals)
                panic(role, unit);
            number -= equals.count;
        }
        return 0;
    }

    void panic(BattleRole role, QV_Unit unit)
    {
        unit.setOnPanic(true);
        table.tell(new UnitPanicked(battle, unit, role));
        if (unit.damageIfPanic < 1)
            return;
        battle.addSelfPanicStepLosses(unit);
        tellDamage(role);
    }
}
