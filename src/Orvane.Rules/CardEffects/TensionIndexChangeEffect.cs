namespace Orvane.Rules;

public sealed class TensionIndexChangeEffect : CardEffect
{
    public TensionIndexChangeEffect()
    {
        canBeAppliedInBattle = true;
        canBeAppliedInSiege = true;
        instantaneous = true;
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        valueChange != null && sc.current is { usesTensionIndex: true };

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        sc.current!.tensionIndex = valueChange!.getResultingValue(sc.current.tensionIndex);
        return [new(CardEffectGUIFeedbackType.TensionIndexChange, this)];
    }
}
