using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Makes structures of the card's side easier or harder to take by siege, or protects them from every siege.</summary>
public sealed class StructureSiegeModifierEffect : CardEffect
{
    public StructureSiegeModifierEffect() => canBeAppliedInSiege = true;

    public bool preventSiege { get; set; }

    protected override void define(Dictionary<string, object?> record) => preventSiege = getBooleanFromDict(record, "preventSiege", false);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (!hasChoice || !hasDuration || (!preventSiege && valueChange == null))
            return false;
        var own = structureSelection?.structures().toList.FindAll(isOwn);
        possibleTargets = own;
        return own is { Count: > 0 }
            && (sc.phases.currentPhaseType != GamePhaseType.Siege || own.Exists(one => one.Equals(sc.regions.lastSiegeRegion?.structure)));
    }

    bool isOwn(QV_Structure structure) => card?.side?.contains(structure.nation) == true;

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => chooseTargets();

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        if (targets is not List<QV_Structure> structures)
            return null;
        int value = preventSiege ? 0 : valueChange!.getValue();
        place(
            structures,
            modificator(
                preventSiege ? ModificatorEffectType.StructureNoSiege : ModificatorEffectType.StructureSiegeModifier,
                preventSiege ? ModificatorType.Malus : goodOrBad(value),
                "",
                value
            ) with
            {
                description = L.str(card?.name ?? ""),
                // The effect counts only when one of these sides is the besieger. Null means all sides.
                refIds =
                    duration!.type == CardEffectDurationType.NextSpecifiedPlayersTurns
                        ? duration.nextTurnSides?.ConvertAll(side => side.id)
                        : null,
            }
        );
        return [];
    }
}
