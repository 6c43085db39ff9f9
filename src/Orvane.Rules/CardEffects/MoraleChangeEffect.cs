namespace Orvane.Rules;

/// <summary>Changes the morale of chosen units.</summary>
public sealed class MoraleChangeEffect : CombatForcesEffect
{
    protected override string complement => "CardsGUI_MF";

    protected override void applyToUnit(QV_Unit unit)
    {
        int value = valueChange!.getModificatorValue(unit.moral(false));
        if (value != 0)
            unit.addModificator(
                modificator(ModificatorEffectType.MoralModifier, goodOrBad(value), "CardModificator_MF", value, removable: true) with
                {
                    phase = GamePhaseType.Battle,
                }
            );
    }
}
