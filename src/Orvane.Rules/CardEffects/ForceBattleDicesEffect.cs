using System.Globalization;
using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Determines in advance what the next dice in the current battle will show. If there is no battle now, the effect applies to the
/// next battle in this turn.</summary>
public sealed class ForceBattleDicesEffect : CardEffect
{
    public ForceBattleDicesEffect()
    {
        canBeAppliedInBattle = true;
        // The effect lasts until the end of the turn if the card names no duration. Otherwise it would end before the battle for which the
        // card was played.
        activeUntilPhase = GamePhaseType.EndTurn;
    }

    public List<int>? diceValues { get; set; }

    protected override void define(Dictionary<string, object?> record) => diceValues = getIntListFromDict(record, "list", null);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        diceValues is { Count: > 0 };

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        if (diceValues is not { Count: > 0 })
            return null;
        var dice = modificator(ModificatorEffectType.BattleForceDices, ModificatorType.Alteration, "CardModificator_BattleForceDices") with
        {
            strings = diceValues.ConvertAll(value => value.ToString(CultureInfo.InvariantCulture)),
            phase = GamePhaseType.Battle,
            duration = ModificatorDurationType.NextPhase,
            removable = bc == null, // the phase removes the modifier once a battle has used the dice
        };
        if (bc == null)
            sc.phases.the<ZUN_PhaseBattle>().addModificator(dice);
        else
            bc.addModificator(dice);
        return null;
    }

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc)
    {
        sc.phases.the<ZUN_PhaseBattle>().removeModificators(id, true);
        return null;
    }
}
