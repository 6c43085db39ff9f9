namespace Orvane.App;

/// <summary>What the game says about cards.</summary>
static class CardWords
{
    /// <summary>In a sentence: a title may have a colon of its own.</summary>
    public static string titles(IEnumerable<QV_Card> cards) =>
        string.Join(", ", cards.Select(card => L.str("CardsGUI_Quoted", L.str(card.name))));

    /// <summary>Why the player can't play the card now; null when he can.</summary>
    public static string? whyNot(QV_Card card, CardToPlay question) =>
        question.playableCards.contains(card) ? null : textOf(card, card.obstacle(GM.sc, question.battle, question.phaseType));

    /// <summary>When the card can be played, for whoever reads his hand in the middle of a phase.</summary>
    public static string when(QV_Card card, ScenarioController sc) =>
        card.obstacle(sc, null, sc.phases.currentPhaseType) is var obstacle && obstacle == CardObstacle.None
            ? L.str("CardObstacle_TooLate")
            : textOf(card, obstacle);

    /// <summary>How long the longest of its effects lasts, those included that have yet to begin.</summary>
    public static string howLong(QV_Card card, ScenarioController sc)
    {
        var durations = (card.EffectsToApply ?? []).Where(effect => (effect.active || !effect.applied) && effect.duration != null).ToList();
        if (durations.Exists(effect => effect.duration!.type == CardEffectDurationType.Permanent))
            return L.str("CardsGUI_ToTheEnd");
        if (durations.Exists(effect => effect.duration!.type == CardEffectDurationType.ThisGameTurnThenRoll))
            return L.str("CardsGUI_ByDie");
        // These end in their owner's turn, at the phase in which the card was played.
        int? turns = durations
            .Select(effect =>
                effect.duration!.type switch
                {
                    CardEffectDurationType.ThisGameTurn => 1,
                    CardEffectDurationType.SpecifiedNumberOfTurns => effect.duration.numberTurns,
                    _ => (int?)null,
                } + effect.delay
            )
            .Max();
        int? left = card.lastPlayTurn + turns - sc.currentTurn;
        if (left is null or < 2 && durations.Exists(effect => effect.duration!.type == CardEffectDurationType.NextSpecifiedPlayersTurns))
            return L.str("CardsGUI_NextTurn");
        return left switch
        {
            null => L.str("CardsGUI_ThisTurn"),
            < 1 => L.str("CardsGUI_EndsThisTurn"),
            _ => L.str("CardsGUI_TurnsLeft", left),
        };
    }

    static string textOf(QV_Card card, CardObstacle obstacle) =>
        obstacle == CardObstacle.Phase ? L.str("CardObstacle_Phase", string.Join(", ", phasesOf(card).Distinct()))
        : obstacle == CardObstacle.AnotherFirst ? L.str("CardsGUI_PlayForcedCardFirstDesc")
        : L.str($"CardObstacle_{obstacle}");

    static IEnumerable<string> phasesOf(QV_Card card) =>
        (card.playablePhases ?? []).ConvertAll(phase =>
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
