namespace Orvane.Rules;

/// <summary>Cancels the named cards permanently, wherever they are.</summary>
public sealed class CancelCardsEffect : NamedCardsEffect
{
    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        List<QV_Card> ended = [];
        foreach (var other in (targets as List<QV_Card> ?? []).FindAll(isMeant))
        {
            if (other.isActive)
            {
                ended.Add(other);
                CardController.leavePlay(other, sc);
            }
            other.hasNoEffect = true;
        }
        return show(CardEffectGUIFeedbackType.CanceledCards, ended, sc, bc);
    }
}
