namespace Orvane.Rules;

public sealed partial class BattleFight
{
    /// <summary>Lets both sides play cards, the attacker first. If one of the attacker's cards makes a side retreat, the defender plays
    /// none.</summary>
    async Task playCards()
    {
        if (battle.attacker.player is { hasPlayableCards: true })
            await playCards(BattleRole.Attacker);
        if (battle.updatePlayableCards(BattleRole.Defender) && battle.retreatingRole == BattleRole.None)
            await playCards(BattleRole.Defender);
    }

    /// <summary>Lets the pursuers and then the side in rout play cards. This does not depend on who wins: the side in rout still wins the
    /// battle if its fortress guns stand.</summary>
    async Task playPursuitCards()
    {
        BattleRole routed = battle.lastSideInRout,
            pursuer = battle.otherSide(routed);
        if (battle.updatePlayableCards(pursuer))
            await playCards(pursuer);
        if (battle.updatePlayableCards(routed) && battle.pursuitCancelled(out _) == Guid.Empty)
            await playCards(routed);
    }

    async Task playCards(BattleRole role)
    {
        await begin(battle.currentBattlePhase, role);
        if (battle.currentBattlePhase == BattlePhaseType.PlayCards)
            await cards.playBattleCards(battle, role, onCardPlayed);
        else
            await cards.playPursuitCards(battle, role, onCardPlayed);
    }

    void onCardPlayed(QV_Card card)
    {
        battle.onCardPlayed(card);
        if (battle.changedLeaderRole is not BattleRole.None and var changed)
            table.tell(new BattleLeaderChanged(battle, changed, battle[changed].leader));
        battle.changedLeaderRole = BattleRole.None;

        battle.updateSideModificators();
        battle.updateFirstRoundModificators();
        battle.updateCombatUnits(withPanicked: battle.currentBattlePhase == BattlePhaseType.PlayPursuitCards);
        foreach (var role in bothRoles)
            tellDamage(role);
    }
}
