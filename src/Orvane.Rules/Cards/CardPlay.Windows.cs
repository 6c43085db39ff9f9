namespace Orvane.Rules;

/// <summary>The occasions on which a player may play cards. Each of them is called a window.</summary>
public sealed partial class CardPlay
{
    // Whether no more cards can be played after the current one, because it has an effect such as a retreat.
    bool stopAfterCurrent;

    /// <summary>Lets the current player play cards before a phase begins. Does nothing if no card can be played, or if this was already
    /// done before the war was saved.</summary>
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

    /// <summary>Lets the attacker or the defender play cards in a battle. Does nothing if no card can be played.</summary>
    /// <param name="onCardPlayed">Called after each card, when all its effects have been applied.</param>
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

    /// <summary>Lets one side play cards before a pursuit.</summary>
    public Task playPursuitCards(BattleController bc, BattleRole role, Action<QV_Card>? onCardPlayed = null) =>
        playBattleCards(bc, role, onCardPlayed);

    /// <summary>Lets the besieger or the besieged play cards. The player is asked even if no card can be played. Does nothing for a side
    /// without a player.</summary>
    public async Task playSiegeCards(QV_Player? player, Action<QV_Card>? onCardPlayed = null)
    {
        if (player != null)
            await playWindow(player, null, onCardPlayed, opensEmpty: true);
    }

    /// <summary>Lets the player play one card after another, until the player stops or no card is
    /// left. True when a card was played.</summary>
    /// <param name="played">Whether a card was already played in this window before the war was saved and continued.</param>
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
                // A player who plays no card before a phase does not have to discard any cards.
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

    // Players do not discard in battles and sieges, nor before the draw phase, because in that phase they discard after drawing.
    bool discards(bool afterDraw) =>
        afterDraw || sc.phases.currentPhaseType is not (GamePhaseType.DrawCard or GamePhaseType.Battle or GamePhaseType.Siege);

    bool updatePlayableCards(QV_Player player, BattleController? bc) =>
        sc.cards.updatePlayableCards(player, sc, bc, sc.phases.currentPhaseType);
}
