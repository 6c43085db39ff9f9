namespace Orvane.Rules;

public sealed partial class BattleFight
{
    /// <summary>Finds out whether a side flees. A demoralised side rolls a die for this. A side whose units are all in panic flees at
    /// once.</summary>
    async Task rout()
    {
        bool onTest = battle.lastSideInRout == BattleRole.None;
        var role = onTest ? battle.lastSideDemoralized : battle.lastSideInRout;
        await begin(BattlePhaseType.Rout, role);
        if (onTest)
        {
            await offerDie();
            bool routed = battle.routTest(battle.throwDie());
            await table.show(new RoutTested(battle, role, battle.diceResult, routed));
            if (!routed)
                return;
        }
        foreach (var side in bothRoles)
            battle.updatePlayableCards(side);
        await tellLost(role, battle.loseSupportInRout());
    }

    Task tellLost(BattleRole role, List<QV_Unit> lost) =>
        lost.Count == 0 ? Task.CompletedTask : table.show(new SupportLost(battle, role, lost));

    async Task pursue()
    {
        var routed = battle.lastSideInRout;
        var pursuer = battle.otherSide(routed);
        if (battle.pursuitCancelled(out int cost) is var effectId && effectId != Guid.Empty)
        {
            // The beaten side escapes, but takes losses for it.
            var card = sc.cards.cardWithEffectId(effectId);
            battle.addDummyStepLoss(pursuer, battle.domain, card?.name ?? "", cost);
            table.tell(new PursuitCancelled(battle, routed, card, Math.Max(cost, 0)));
            tellDamage(routed);
            await table.show();
        }
        else if (battle.getPursuingUnits() is { isEmpty: false } pursuers)
        {
            pursuers.resetShoots();
            battle.addPursuitModifier(pursuer, pursuers);
            battle.setAttackingUnits(pursuers.withoutIgnoredForBattle());
            await begin(BattlePhaseType.Pursuit, routed);
            await shootAll();
        }
        if (person is { } player && !player.owns(battle.stackInRout()))
            ACHM.add(AchievementStatType.StatPursuitDone, 1);
    }

    /// <summary>Kills the support units of a side that has no combat unit left.</summary>
    async Task eliminate()
    {
        var role = battle.eliminatedRole;
        if (role == BattleRole.None || battle.playerSupportUnit(role, withDead: false) is not { isEmpty: false } support)
            return;
        await begin(BattlePhaseType.Elimination, role);
        await tellLost(role, battle.lose(support));
    }
}
