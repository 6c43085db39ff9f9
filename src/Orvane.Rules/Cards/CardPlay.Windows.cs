namespace Orvane.Rules;

/// <summary>The moments in which a player may play cards.</summary>
public sealed partial class CardPlay
{
    // Set by an effect after which nothing more is played, such as a retreat.
    bool stopAfterCurrent;

    /// <summary>The window before a phase. Nothing when no card is playable, or when a save says it is over.</summary>
    public async Task playPrePhaseCards()
    {
        var (phases, phase) = (sc.phases, sc.phases.current);
        if (
            sc.players.current is { } player
            && !phases.prePhaseCardsPlayed
            && phase.type is not (GamePhaseType.Battle or GamePhaseType.Siege)
        )
        {
            if (phase.hasPlayableCards)
                await playWindow(player, null, _ => phases.hasPlayedCards = true, phases.hasPlayedCards);
            if (phases.hasPlayedCards && discards(afterDraw: false))
                await discardCards(player);
        }
        phases.prePhaseCardsPlayed = true;
    }

    /// <summary>The attacker's or the defender's window in a battle; none without a playable card.</summary>
    /// <param name="onCardPlayed">Called after each card, when all its effects are applied.</param>
    public async Task playBattleCards(BattleController bc, BattleRole role, Action<QV_Card>? onCardPlayed = null)
    {
        var player = role switch
        {
            BattleRole.Attacker => bc.attacker.player,
            BattleRole.Defender => bc.defender.player,
            _ => null,
        };
        if (player != null)
            await playWindow(player, bc, onCardPlayed);
    }

    /// <summary>The winner's or the loser's window before a pursuit.</summary>
    public Task playPursuitCards(BattleController bc, BattleRole role, Action<QV_Card>? onCardPlayed = null) =>
        playBattleCards(bc, role, onCardPlayed);

    /// <summary>The window of the besieger or of the besieged. It opens
    /// without a playable card too; a side without player has none.</summary>
    public async Task playSiegeCards(QV_Player? player, Action<QV_Card>? onCardPlayed = null)
    {
        if (player != null)
            await playWindow(player, null, onCardPlayed, opensEmpty: true);
    }

    /// <summary>One card after the other, until the player ends it or nothing is left to play. True when a card was played.</summary>
    /// <param name="played">Before the war was left in this window, and goes on now.</param>
    async Task<bool> playWindow(
        QV_Player player,
        BattleController? bc,
        Action<QV_Card>? onCardPlayed,
        bool played = false,
        bool opensEmpty = false,
        bool afterDraw = false
    )
    {
        bool isOpen = false;
        stopAfterCurrent = false;
        while (updatePlayableCards(player, bc) || (opensEmpty && !played))
        {
            var question = new CardToPlay(player, sc.phases.currentPhaseType, bc)
            {
                opensWindow = !isOpen,
                afterDraw = afterDraw && !isOpen,
                // Who plays nothing before a phase keeps his hand as it is.
                numToDiscard = afterDraw || played && discards(afterDraw) ? numToDiscard(player) : 0,
            };
            isOpen = true;
            await table.answer(question, player);
            if (question.card == null)
                break;

            await playCard(player, question.card, bc);
            played = true;
            onCardPlayed?.Invoke(question.card);
            if (stopAfterCurrent)
                break;
        }
        return played;
    }

    // Before the draw of the turn nobody discards: that phase does it after drawing. Nor does anyone in a fight.
    bool discards(bool afterDraw) =>
        afterDraw || sc.phases.currentPhaseType is not (GamePhaseType.DrawCard or GamePhaseType.Battle or GamePhaseType.Siege);

    bool updatePlayableCards(QV_Player player, BattleController? bc) =>
        sc.cards.updatePlayableCards(player, sc, bc, sc.phases.currentPhaseType);
}
