namespace Orvane.Rules;

public sealed class SetStructureIncomeEffect : IncomeOfPlacesEffect<QV_Structure>
{
    public SetStructureIncomeEffect() => possibleTargetTypes = [CardEffectTargetType.Structures];

    protected override List<QV_Structure>? candidates() => structureSelection?.structures().toList;

    protected override int baseIncome(QV_Structure place) => place.baseIncome;

    protected override (ModificatorEffectType, string) change =>
        (ModificatorEffectType.StructureIncomeChange, "CardModificator_SetStructureIncome");
}
