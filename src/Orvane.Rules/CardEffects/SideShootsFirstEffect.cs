using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Lets one side fire first, in the whole battle or only in its first round.</summary>
public sealed class SideShootsFirstEffect : BattleEffect
{
    public SideShootsFirstEffect() => possibleTargetTypes = [CardEffectTargetType.Side];

    public CardPlaySide targetSide { get; set; }

    protected override void define(Dictionary<string, object?> record) =>
        targetSide = getEnumFromDict(record, "side", CardPlaySide.SideSelf);

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        // Without a duration the effect lasts for this battle.
        var lasts = duration?.type ?? CardEffectDurationType.ThisBattle;
        placeForSide(
            bc,
            getBattleRole(targetSide, sc, bc),
            forBattle(ModificatorEffectType.BattleSideShootsFirst, ModificatorType.Bonus, "CardModificator_SideShootsFirst") with
            {
                strings = [lasts.ToString()],
            }
        );
        return null;
    }
}
