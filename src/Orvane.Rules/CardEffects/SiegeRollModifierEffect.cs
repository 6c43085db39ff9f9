using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Makes the current siege easier or harder for the besieger.</summary>
public sealed class SiegeRollModifierEffect : CardEffect
{
    public SiegeRollModifierEffect()
    {
        canBeAppliedInSiege = true;
        possibleTargetTypes = [CardEffectTargetType.Side];
    }

    public List<QV_NationSide>? besiegers { get; set; }

    protected override void define(Dictionary<string, object?> record) =>
        besiegers = createModelListFromDict(record, "besiegerIds", besiegers);

    protected override void updateIdModelsImpl(ScenarioController sc) => Placeholder.resolve(besiegers, id => sc.nationSides[id]);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        valueChange != null
        && sc.phases.currentPhaseType == GamePhaseType.Siege
        && sc.players.current?.nationSide is { } besieger
        && besiegers?.Contains(besieger) == true;

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        int value = valueChange!.getValue();
        sc.phases.the<ZUN_PhaseSiege>()
            .addModificator(
                modificator(ModificatorEffectType.SiegeCardModifier, goodOrBad(value), "", value) with
                {
                    description = L.str(card?.name ?? ""),
                    phase = GamePhaseType.Siege,
                    duration = ModificatorDurationType.NextPhase,
                }
            );
        return [];
    }

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc)
    {
        sc.phases.the<ZUN_PhaseSiege>().removeModificators(id, true);
        return null;
    }
}
