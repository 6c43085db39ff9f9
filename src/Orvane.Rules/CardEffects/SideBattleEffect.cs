using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Changes all units of a side in its battles: when it attacks, defends or both, everywhere or in a zone.</summary>
public abstract class SideBattleEffect : ZoneEffect
{
    protected SideBattleEffect()
    {
        canBeAppliedInBattle = true;
        possibleTargetTypes = [CardEffectTargetType.Side];
    }

    public QV_NationSide? targetSide { get; set; }
    public BattleRole playerRole { get; set; } = BattleRole.Both;

    protected override void define(Dictionary<string, object?> record)
    {
        base.define(record);
        targetSide = Placeholder.from<QV_NationSide>(record, "targetSide");
        playerRole = getEnumFromDict(record, "playerRole", BattleRole.Both);
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        base.updateIdModelsImpl(sc);
        targetSide = sc.nationSides.registered(targetSide);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (!hasDuration || valueChange == null || targetSide == null)
            return false;
        if (restrictedToZone && restrictionZone is not { count: > 0 })
            return false;
        possibleTargets = new List<QV_NationSide> { targetSide };
        return true;
    }

    protected abstract IEnumerable<ModificatorEffectType> effects { get; }

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        foreach (var effect in effects)
            targetSide!.addModificator(
                modificator(effect, ModificatorType.Alteration, $"CardModificator_{effect}", valueChange!.getValue()) with
                {
                    refIds = wantedRegionIds,
                }
            );
        modifiedModels = new List<QV_NationSide> { targetSide! };
        return [];
    }
}
