using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Makes a unit fire at its own side.</summary>
public sealed class FriendlyFireEffect : BattleEffect
{
    public CardPlaySide targetSide { get; set; }

    protected override void define(Dictionary<string, object?> record) =>
        targetSide = getEnumFromDict(record, "targeSide", CardPlaySide.SideSelf);

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        var role = getBattleRole(targetSide, sc, bc);
        placeForSide(bc, role, forBattle(ModificatorEffectType.BattleFriendlyFire, ModificatorType.Malus, "CardModificator_FriendlyFire"));
        return new(CardEffectGUIFeedbackType.FriendlyFire, new List<BattleRole> { role }, this);
    }
}
