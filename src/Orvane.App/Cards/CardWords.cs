namespace Orvane.App;

/// What the game says about cards.
static class CardWords
{
    /// Why the player can't play the card now; null when he can.
    public static string? whyNot(QV_Card card, CardToPlay question) =>
        question.playableCards.contains(card) ? null : textOf(card, card.obstacle(GM.sc, question.battle, question.phaseType));

    static string textOf(QV_Card card, CardObstacle obstacle) =>
        obstacle == CardObstacle.Phase
            ? string.Format(L.str("CardObstacle_Phase"), string.Join(", ", phasesOf(card).Distinct()))
            : L.str($"CardObstacle_{obstacle}");

    static IEnumerable<string> phasesOf(QV_Card card) =>
        (card.playablePhases ?? []).Select(phase =>
            L.str(
                phase switch
                {
                    GamePhaseType.PreGroundBattle => "CardPhase_LandBattles",
                    GamePhaseType.PreNavalBattle => "CardPhase_SeaBattles",
                    _ => SharedData.phaseNames[phase],
                }
            )
        );
}
