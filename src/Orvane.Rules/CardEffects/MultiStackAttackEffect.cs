using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Lets several stacks attack the same region.</summary>
public sealed class MultiStackAttackEffect : CardEffect
{
    public MultiStackAttackEffect() => possibleTargetTypes = [CardEffectTargetType.Side];

    public int numberOfStacks { get; set; }
    public bool lateStacksSkipFirstRound { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        numberOfStacks = getInt32FromDict(record, "numStacks", 0);
        lateStacksSkipFirstRound = getBooleanFromDict(record, "lateStacksSkipFirstRound", false);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (numberOfStacks < 2)
            return false;
        // With this card, more armies can join a battle, but fleets cannot, so sea regions are left out. Regions that the side cannot see
        // are left out too, because the choice would reveal where enemies are.
        var seen = sc.seenBy(card?.side);
        possibleTargets = sc.regions.toList.FindAll(region =>
            region is { enabled: true, domain: DomainType.Land }
            && seen?.Contains(region) != false
            && region.anchorUnitsEnemy(card?.side).Count > 0
        );
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) =>
        chooseRegion((List<QV_Region>)possibleTargets!, getRequestMessage("CardsGUI_SelectTargetRegions", null));

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        if (targets is not List<QV_Region> { Count: > 0 } regions)
            return null;
        var effect = lateStacksSkipFirstRound
            ? ModificatorEffectType.RegionMultiStackAttackLateSkip
            : ModificatorEffectType.RegionMultiStackAttack;
        place(
            [regions[0]],
            modificator(effect, ModificatorType.Bonus, "CardModificator_MultiStackAttack", numberOfStacks - 1, removable: true) with
            {
                duration = ModificatorDurationType.NextPhase,
            }
        );
        return [new(CardEffectGUIFeedbackType.MultiStackAttack, modifiedModels, this)];
    }
}
