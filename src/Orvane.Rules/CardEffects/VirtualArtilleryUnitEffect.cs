using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>In its battles, the card's side counts as having more artillery than it has.</summary>
public sealed class VirtualArtilleryUnitEffect : ZoneEffect
{
    public VirtualArtilleryUnitEffect() => canBeAppliedInBattle = true;

    public int numberUnits { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        base.define(record);
        numberUnits = getInt32FromDict(record, "numberUnits", 0);
    }

    // Artillery is compared at the start of each round, so in a pursuit a card for this battle comes too late.
    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        hasDuration
        && !lacksZone
        && numberUnits >= 1
        && card?.side != null
        && (duration!.type != CardEffectDurationType.ThisBattle || bc?.canPlayNonPursuitCards == true);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        const string key = "CardModificator_VirtualArtilleryUnits";
        place(
            [card!.side!],
            modificator(ModificatorEffectType.VirtualArtilleryUnits, ModificatorType.Alteration, key, numberUnits) with
            {
                description = L.str(key),
                refIds = wantedRegionIds,
            }
        );
        return [];
    }
}
