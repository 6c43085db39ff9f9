namespace Orvane.App;

static class CardWords
{
    /// <summary>Returns the titles of these cards for use in a sentence. They are in quotation marks, because a title may contain a
    /// colon.</summary>
    public static string titles(IEnumerable<QV_Card> cards) =>
        string.Join(", ", cards.Select(card => L.str("CardsGUI_Quoted", L.str(card.name))));

    /// <summary>Returns a text that says why the player cannot play the card now. Null if it can be played.</summary>
    public static string? whyNot(QV_Card card, CardToPlay question) =>
        question.playableCards.contains(card) ? null : textOf(card, card.obstacle(GM.sc, question.battle, question.phaseType));

    /// <summary>Returns a text that says when the card can be played. It is shown while the player reads the cards in the hand and may not
    /// play any.</summary>
    public static string when(QV_Card card, ScenarioController sc) =>
        card.obstacle(sc, null, sc.phases.currentPhaseType) is var obstacle && obstacle == CardObstacle.None
            ? L.str("CardObstacle_TooLate")
            : textOf(card, obstacle);

    /// <summary>Says how long the longest effect of the card lasts. Delayed effects count too. Empty as long as the card has just been
    /// played and has no effect yet.</summary>
    public static string howLong(QV_Card card, ScenarioController sc)
    {
        var effects = (card.EffectsToApply ?? []).FindAll(effect => effect.active || (effect.delay > 0 && !effect.applied));
        if (effects.Count == 0)
            return "";
        if (lasts(CardEffectDurationType.Permanent))
            return L.str("CardsGUI_ToTheEnd");
        if (lasts(CardEffectDurationType.ThisGameTurnThenRoll))
            return L.str("CardsGUI_ByDie");
        int left = effects.Select(effect => effect.lastTurn(sc) - sc.currentTurn).Max();
        return left == 1 && lasts(CardEffectDurationType.NextSpecifiedPlayersTurns) ? L.str("CardsGUI_NextTurn")
            : left > 0 ? L.str("CardsGUI_TurnsLeft", left)
            : L.str(card.lastPlayTurn == sc.currentTurn ? "CardsGUI_ThisTurn" : "CardsGUI_EndsThisTurn");

        bool lasts(CardEffectDurationType type) => effects.Exists(effect => effect.duration?.type == type);
    }

    static string textOf(QV_Card card, CardObstacle obstacle) =>
        obstacle == CardObstacle.Phase ? L.str("CardObstacle_Phase", string.Join(", ", phasesOf(card).Distinct()))
        : obstacle == CardObstacle.AnotherFirst ? L.str("CardsGUI_PlayForcedCardFirstDesc")
        : obstacle == CardObstacle.NoCardsAllowed && whatForbids(card) is { } other ? L.str("CardObstacle_ForbiddenBy", titles([other]))
        : L.str($"CardObstacle_{obstacle}");

    static QV_Card? whatForbids(QV_Card card) =>
        card.side?.getModificators().withEffect(ModificatorEffectType.ForbidCardPlay).list.FirstOrDefault() is { } rule
            ? GM.sc.cards.cardWithEffectId(rule.originObjectId)
            : null;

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
