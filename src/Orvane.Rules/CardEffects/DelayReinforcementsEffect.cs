using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Delays the reinforcements that a side still expects, except those from cards.</summary>
public sealed class DelayReinforcementsEffect : CardEffect
{
    public QV_NationSide? targetSide { get; set; }
    public int reinforcementDelay { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        targetSide = Placeholder.from<QV_NationSide>(record, "sideId");
        reinforcementDelay = getInt32FromDict(record, "delay", 0);
    }

    protected override void updateIdModelsImpl(ScenarioController sc) => targetSide = sc.nationSides.registered(targetSide);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        targetSide != null;

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        sc.phases.the<ZUN_PhaseReinforcement>()
            .addModificator(
                modificator(
                    ModificatorEffectType.ReinforcementsDelayed,
                    ModificatorType.Alteration,
                    "CardModificator_ReinforcementsDelayed",
                    reinforcementDelay
                ) with
                {
                    refIds = [targetSide!.id],
                    turn = ZUN_PhaseReinforcement.nextTurnFor(targetSide, sc), // earlier reinforcements have already arrived
                }
            );
        return [];
    }

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc)
    {
        sc.phases.the<ZUN_PhaseReinforcement>().endDelay(id, sc);
        return null;
    }
}
