using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Makes it easier or harder for a side to win the manoeuvre before a battle between fleets.</summary>
public sealed class NavalManeuverModifierEffect : BattleEffect
{
    public CardPlaySide targetSide { get; set; }

    protected override void define(Dictionary<string, object?> record) =>
        targetSide = getEnumFromDict(record, "side", CardPlaySide.SideSelf);

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        placeForSide(
            bc,
            getBattleRole(targetSide, sc, bc),
            forBattle(
                ModificatorEffectType.BattleNavalManeuver,
                ModificatorType.Alteration,
                "CardModificator_NavalManeuver",
                valueChange?.getValue() ?? 0,
                removable: true
            )
        );
        return null;
    }

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc)
    {
        bc?.removeModificators(id, getBattleRole(targetSide, sc, bc), true);
        return null;
    }
}
