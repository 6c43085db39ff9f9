namespace Orvane.Rules;

// What the record of the battle will tell.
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

    /// <summary>Who may go down with his ship.</summary>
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

    /// <summary>Who dies counts no longer as wounded.</summary>
    public void onUnitKilled(QV_Unit? unit)
    {
        if (unit == null)
            return;
        (statKilledUnits ??= new()).addUnit(unit);
        statWoundedUnits?.removeUnit(unit);
    }

    // Whoever is aboard a ship that sinks dies with it, without a shot of his own.
    void noteCargoLost()
    {
        foreach (var unit in aboard.Where(unit => unit.isDead && statKilledUnits?.contains(unit) != true))
            (statLostAboard ??= new()).addUnit(unit);
        for (int i = 0; i < statEngagedUnits.count; i++)
            if (statEngagedUnits[i]!.isDead && statEngagedUnitsInitialSteps![i] > 0)
                onUnitKilled(statEngagedUnits[i]);
    }
}
