namespace Orvane.Rules;

/// <summary>Lets the card's side break through after battles that it wins as the attacker.</summary>
public sealed class AllowBreakthroughEffect : CardEffect
{
    public AllowBreakthroughEffect() => canBeAppliedInBattle = true;

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        hasDuration && card?.side != null && (duration!.type != CardEffectDurationType.ThisBattle || bc?.canPlayNonPursuitCards == true);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        place(
            [card!.side!],
            modificator(ModificatorEffectType.AllowBreakthrough, ModificatorType.Bonus, "CardModificator_AllowBreakthrough")
        );
        return [];
    }
}
