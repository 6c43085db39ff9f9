using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules;

public sealed partial class BattleFight
{
    BattleRole firstShooter;

    /// <summary>Fights a round in which both sides fire, and take their losses only afterwards.</summary>
    async Task fightRound()
    {
        battle.nextRound();
        await prepareRound();
        takeStock();
        await fire(fighters(BattleRole.Attacker).addUnit(fighters(BattleRole.Defender)), BattleRole.None);
    }

    /// <summary>Fights half a round, in which only one side fires. In the second half, the other side fires with the units that it has
    /// left.</summary>
    async Task fightHalfRound()
    {
        bool first = battle.nextAsyncRound() == AsyncRoundStep.First;
        await prepareRound();
        if (first)
        {
            takeStock();
            firstShooter = battle.isSpecialAsyncRound ? battle.getAsyncFirstShooter() : battle.maneuverTestWinner();
        }
        var shooter = first ? firstShooter : battle.otherSide(firstShooter);
        if (shooter == BattleRole.None)
        {
            // The card that let one side fire first has just left play. So both sides fire at the same time, and the round has no second
            // half.
            battle.nextAsyncRound();
            await fire(fighters(BattleRole.Attacker).addUnit(fighters(BattleRole.Defender)), shooter);
        }
        else if (battle.unitsHaveValidTargets(fighters(shooter), fighters(battle.otherSide(shooter))))
            await fire(fighters(shooter), shooter);
    }

    // The cards must be updated first, because some of them may end now, and a card that has ended must not affect the round.
    async Task prepareRound()
    {
        await cards.updateActiveCards(battle);
        battle.updateIgnoredUnits();
    }

    void takeStock()
    {
        battle.updateBonus();
        if (battle.round == 1)
            battle.statsSaveCFModificators(BattleRole.Both);
    }

    QV_UnitStack fighters(BattleRole role) => battle.playerCombatUnits(role, withPanic: false, withDead: false)!.withoutIgnoredForBattle();

    async Task fire(QV_UnitStack units, BattleRole shooter)
    {
        units.resetShoots();
        battle.setAttackingUnits(units);
        battle.updateFriendlyFires();
        await begin(battle.currentBattlePhase, shooter);

        sufferExtraLosses(BattleRole.Defender, BattleExtraStepLosses);
        sufferExtraLosses(BattleRole.Attacker, BattleExtraStepLosses);
        await shootAll();
    }

    async Task shootAll()
    {
        if (!battle.attackingUnitsEnded)
            await offerDie();
        while (!battle.attackingUnitsEnded)
        {
            shoot();
            await table.show();
        }
    }

    void shoot()
    {
        var unit = battle.currentAttackingUnit()!;
        var (role, domain, mistake) = (battle.currentAttackingPlayer, battle.currentCombatDomain, battle.currentFriendlyFireEffectId());
        var target = mistake == Guid.Empty ? battle.otherSide(role) : role;
        var faces = battle.facesOfCurrentShot();
        var strength = battle.strengthOfCurrentShot();
        int factor = battle.combatFactorCurrentUnit(role),
            die = battle.throwDie();
        var result = faces[die];
        unit.fire();
        table.tell(new UnitFired(battle, unit, role, target, domain, factor, strength, faces, die, result));
        if (mistake != Guid.Empty)
            shake(mistake);

        bool inPursuit = battle.currentBattlePhase == BattlePhaseType.Pursuit;
        if (result is AttackResultType.Hit or AttackResultType.Panic)
            book(result, target, domain, inPursuit);

        // Elite units that miss may fire a second time.
        bool again = result == AttackResultType.Fail && unit.isElite && unit.canShoot();
        if (!again && !inPursuit)
            battle.shiftCurrentAtkDomain();
        if (mistake != Guid.Empty)
            battle.removeCurrentFriendlyFire();
        if (unit.destroyAfterAttack && !inPursuit)
        {
            sc.units.hitUnit(unit, UnitDamageCause.Combat, battle.region?.id ?? Guid.Empty, 1);
            battle.noteLoss(unit);
            table.tell(new LossTaken(battle, unit, role, unit, unit.stepsCurrent));
        }
        if (unit.isDead || !again && (inPursuit || battle.currentCombatDomain == DomainType.None))
            battle.shiftAttackingUnit();
    }

    void book(AttackResultType result, BattleRole target, DomainType domain, bool inPursuit)
    {
        if (!inPursuit)
            sufferExtraLosses(target, BattleExtraStepLossesConditional);
        // A unit that fires at its own side hits nobody if no other unit of that side is in the domain.
        if (battle.currentIsFriendlyFire() && fighters(target).withMoveDomain(domain).isEmpty)
        {
            table.tell(
                result == AttackResultType.Hit
                    ? new HitsInVain(battle, target, battle.currentAttackingUnit()!.damagePerHit, domain, [])
                    : new PanicsInVain(battle, target, 1, domain)
            );
            return;
        }
        if (result == AttackResultType.Hit)
            battle.addCurrentAsStepLost();
        else
            battle.addCurrentAsPanic();
        tellDamage(target);
    }

    void sufferExtraLosses(BattleRole victim, ModificatorEffectType effect)
    {
        if (!battle.getModificators(victim).hasEffect(effect))
            return;
        battle.sufferExtraLosses(victim, effect);
        tellDamage(victim);
        sc.cards.shakeRecentlyActiveCards(table);
    }

    void shake(Guid effectId)
    {
        sc.cards.addToRecentlyActive(sc.cards.cardWithEffectId(effectId));
        sc.cards.shakeRecentlyActiveCards(table);
    }
}
