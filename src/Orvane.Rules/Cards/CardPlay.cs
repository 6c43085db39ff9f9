namespace Orvane.Rules;

/// <summary>
/// Plays, reviews, draws and discards cards. Every flow here changes the model first and shows it then. It keeps no
/// state beyond a running flow, so whoever needs it makes one.
/// </summary>
public sealed partial class CardPlay(ScenarioController sc)
{
    readonly ScenarioController sc = sc;

    /// <summary>
    /// The turn has entered a new phase: marks of the last one go, cards that are over leave play, delayed effects come due.
    /// Afterwards the phase knows whether the player has cards to play in it.
    /// </summary>
    public Task onPhaseChanged() => throw new NotImplementedException();

    /// <summary>The window before a phase. Nothing when no card is playable, or when a save says it is over.</summary>
    public Task playPrePhaseCards() => throw new NotImplementedException();

    /// <summary>The attacker's or the defender's window in a battle; none without a playable card.</summary>
    /// <param name="onCardPlayed">Called after each card, when all its effects are applied.</param>
    public Task playBattleCards(BattleController bc, BattleRole role, Action<QV_Card>? onCardPlayed = null) => throw new NotImplementedException();

    /// <summary>The winner's or the loser's window before a pursuit.</summary>
    public Task playPursuitCards(BattleController bc, BattleRole role, Action<QV_Card>? onCardPlayed = null) => throw new NotImplementedException();

    /// <summary>The window of the besieger or of the besieged. A side without player plays none.</summary>
    public Task playSiegeCards(QV_Player? player, Action<QV_Card>? onCardPlayed = null) => throw new NotImplementedException();

    /// <summary>One review of the cards in play, also at the start of every round of a battle.</summary>
    public Task updateActiveCards(BattleController? bc) => throw new NotImplementedException();

    /// <summary>Ends the cards of the battle that do not last into the next phase.</summary>
    public Task onBattleOver(BattleController bc) => throw new NotImplementedException();

    /// <summary>The same for a siege.</summary>
    public Task onSiegeOver(QV_Player? besieger, QV_Player? besieged) => throw new NotImplementedException();

    /// <summary>Plays one card of the player's hand to its end.</summary>
    public Task playCard(QV_Player player, QV_Card card, BattleController? bc = null) => throw new NotImplementedException();

    /// <summary>Applies one effect outside the play of its card.</summary>
    public Task applySingleEffect(CardEffect effect) => throw new NotImplementedException();

    /// <summary>Carries out, in list order, what the records of an effect leave to be done, and shows each.</summary>
    public Task applyFeedbackList(List<CardEffectGUIFeedback>? feedbackList, BattleController? bc = null) => throw new NotImplementedException();

    /// <summary>Has every request answered by the side that chooses, one after the other.</summary>
    public Task answerRequests(IReadOnlyList<UserSelectionRequest> requests) => throw new NotImplementedException();

    /// <summary>The draw of a phase, then the play of what can be played.</summary>
    public Task drawCards(QV_Player player, int numToDraw, bool isPurchase) => throw new NotImplementedException();

    /// <summary>Discards down to the hand limit.</summary>
    public Task discardCards(QV_Player player) => throw new NotImplementedException();
}
