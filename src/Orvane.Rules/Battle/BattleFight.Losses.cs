namespace Orvane.Rules;

public sealed partial class BattleFight
{
    async Task dealLosses()
    {
        if (!battle.playerHasDeath(BattleRole.Both))
            return;
        await begin(BattlePhaseType.Death);
        foreach (var role in bothRoles)
            if (battle.playerHasDeath(role))
                await dealLosses(role);
        await table.show();
    }

    /// <summary>Lets the player of a side assign its losses to its units. For a computer player this happens automatically. Losses that no
    /// unit can take are dropped.</summary>
    async Task dealLosses(BattleRole role)
    {
        while (battle.playerHasDeath(role) && battle.takeVictimFilter(role) is { } filter)
            await dealToDesignated(role, filter);
        await deal(role, battle.playerStepsLostToDistributeCount(role), units => units);
        tellInVain(role, battle.playerStepsLostToDistribute(role));
        battle.clearPlayerStepsLostToDistribute(role);
        tellDamage(role);
    }

    void tellInVain(BattleRole role, QV_UnitStack hits)
    {
        foreach (var aimedAt in hits.GroupBy(hit => hit.hasCombatDomain(battle.domain) ? battle.domain : DomainType.Air))
            table.tell(
                new HitsInVain(battle, role, aimedAt.Count(), aimedAt.Key, battle.outOfReach(role).withMainMoveDomain(aimedAt.Key).toUnit())
            );
    }

    // A card decides which units take the next losses. Losses that these units cannot take are dropped.
    async Task dealToDesignated(BattleRole role, Modificator filter)
    {
        shake(filter.originObjectId);
        int number = Math.Min(filter.valueAsInt(), battle.playerStepsLostToDistributeCount(role));
        int left = await deal(role, number, units => battle.filterVictims(units, filter));
        tellInVain(role, battle.removeStepsLostToDistribute(role, left, random: false) ?? new());
        tellDamage(role);
    }

    /// <summary>Assigns this number of losses, and returns how many could not be assigned.</summary>
    async Task<int> deal(BattleRole role, int number, Func<QV_UnitStack, QV_UnitStack> designated)
    {
        while (number > 0 && designated(battle.victims(role)) is { isEmpty: false } victims)
        {
            if (battle.isAI(role) || !Array.Exists(domains, domain => leavesChoice(role, domain, victims.withMoveDomain(domain), number)))
            {
                number -= placeAll(role, DomainType.Air, victims, number);
                return battle.domain == DomainType.Air ? number : number - placeAll(role, battle.domain, victims, number);
            }
            if (!await placeOne(role, victims, number))
                break;
            number--;
        }
        return number;
    }

    // Losses among aircraft are assigned first.
    readonly DomainType[] domains = [DomainType.Air, battle.domain];

    /// <summary>Whether there are fewer losses than strength points in the domain, so that the player has a choice. Each domain is checked
    /// on its own: one may have more losses than points, and another fewer.</summary>
    bool leavesChoice(BattleRole role, DomainType domain, QV_UnitStack units, int number) =>
        battle.playerStepsLostToDistributeCount(role, domain) is > 0 and var hits && Math.Min(hits, number) < units.stepCount;

    int placeAll(BattleRole role, DomainType domain, QV_UnitStack victims, int number)
    {
        var dealt = battle.computeStepLossesOnSpecifiedUnits(role, domain, victims, number);
        if (dealt == null)
            return 0;
        var toFollow = dealt.Values.CountBy(unit => unit).ToDictionary();
        foreach (var (loss, unit) in dealt)
            table.tell(new LossTaken(battle, unit, role, loss, unit.stepsCurrent + --toFollow[unit]));
        return dealt.Count;
    }

    /// <summary>Lets the player choose the unit that takes the next loss. False when no unit can take it.</summary>
    async Task<bool> placeOne(BattleRole role, QV_UnitStack victims, int number)
    {
        foreach (var domain in domains)
        {
            int hits = battle.playerStepsLostToDistributeCount(role, domain);
            var offered = victims.withMoveDomain(domain);
            if (hits == 0 || offered.isEmpty)
                continue;

            var question = new UnitToHit(battle, role, offered, Math.Min(hits, number), domain);
            if (offered.count == 1 || !leavesChoice(role, domain, offered, number))
                question.answerAtOnce();
            else
                await table.answer(question, battle[role].player!);

            var loss = battle.removeStepsLostToDistribute(role, 1, domain)!.unitInFront!;
            sc.units.hitUnit(question.unit, UnitDamageCause.Combat, battle.region?.id ?? Guid.Empty, 1);
            battle.noteLoss(question.unit!);
            table.tell(new LossTaken(battle, question.unit!, role, loss, question.unit!.stepsCurrent));
            tellDamage(role);
            await table.show();
            return true;
        }
        return false;
    }
}
