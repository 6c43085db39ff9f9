namespace Orvane.Rules;

// A transport that meets warships alone goes down with all aboard.
public partial class AI_Tactic
{
    /// <summary>So many men are worth a fleet.</summary>
    const int fewestEscorted = 2;

    /// <summary>Where troops wait aboard, or go aboard today, the strongest fleet stays with them.</summary>
    void escortTroops()
    {
        var fleets = mind
            .operation.getOperationStackList(null, DomainType.Sea)
            .FindAll(fleet => fleet.countFor(UnitCategoryType.Combat) > 0 && fleet.transportedUnits().isEmpty);
        foreach (var water in mind.operation.watersWithTroops(fewestEscorted))
            if (fleets.FindAll(fleet => regionOf(fleet) == water).MaxBy(defenceOf) is { } escort)
                mind.operation.removeOperationalLeader(AI_Operation.getStackLeader(escort));
    }
}
