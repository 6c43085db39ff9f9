namespace Orvane.Rules;

// Collects what the record of the battle needs.
public partial class BattleController
{
    QV_CardDeck? statPlayedCards;
    QV_UnitStack statEngagedUnits = new();
    List<int>? statEngagedUnitsInitialSteps;
    QV_UnitStack? statWoundedUnits,
        statKilledUnits,
        statLostAboard;

    void noteEngaged()
    {
        statEngagedUnits = new QV_UnitStack(attacker.units).addUnit(defender.units);
        if (!statEngagedUnits.isEmpty)
            statEngagedUnitsInitialSteps = [.. statEngagedUnits.Select(unit => unit.stepsCurrent)];
        aboard = [.. statEngagedUnits.transportedUnits()];
    }

    /// <summary>The units aboard ships, which die if their ship sinks.</summary>
    List<QV_Unit> aboard = [];

    public void onCardPlayed(QV_Card? card)
    {
        if (card != null)
            (statPlayedCards ??= new()).addCard(card);
    }

    public void onUnitWounded(QV_Unit? unit)
    {
        if (unit != null)
            (statWoundedUnits ??= new()).addUnit(unit);
    }

    /// <summary>Records a killed unit, which then no longer counts as wounded.</summary>
    public void onUnitKilled(QV_Unit? unit)
    {
        if (unit == null)
            return;
        (statKilledUnits ??= new()).addUnit(unit);
        statWoundedUnits?.removeUnit(unit);
    }

    // When a ship sinks, the units aboard die too. They were not hit themselves, so they have not been recorded yet.
    void noteCargoLost()
    {
        foreach (var unit in aboard.Where(unit => unit.isDead && statKilledUnits?.contains(unit) != true))
            (statLostAboard ??= new()).addUnit(unit);
        for (int i = 0; i < statEngagedUnits.count; i++)
            if (statEngagedUnits[i]!.isDead && statEngagedUnitsInitialSteps![i] > 0)
                onUnitKilled(statEngagedUnits[i]);
    }
}
