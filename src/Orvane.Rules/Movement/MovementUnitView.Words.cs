using System.Globalization;
using System.Text;

namespace Orvane.Rules;

// The way in words, for the player who plans it.
public partial class MovementUnitView
{
    /// <param name="withConnection">With the price of every step and what makes it.</param>
    /// <param name="allCostMessages">Also for steps that cannot be made; else those say why.</param>
    public string pathToString(string sep, bool withConnection, bool withStates, bool allCostMessages)
    {
        var text = new StringBuilder();
        for (int i = 0; i < count; i++)
        {
            string name = L.str(pMovement[i].name);
            if (!allCostMessages && SharedData.regionSelectionStateNoCostMessage().Contains(states[i]))
                text.Append(name).Append(" (").Append(LocalTypes.regionSelectionStateLocaString(states[i], pMovement[i])).Append(") ");
            else if (i == 0 || !withConnection)
                text.Append(name);
            else
                text.Append(
                    CultureInfo.InvariantCulture,
                    $"{name} +{regionMoveCost(i)} {(costMessage(i) is { Length: > 0 } why ? $"({why})" : "")} "
                );

            if (withStates)
                text.Append(CultureInfo.InvariantCulture, $" (state={states[i]}) ");
            if (i < count - 1)
                text.Append(sep);
        }
        return text.ToString();
    }

    /// <summary>What makes the price of the step.</summary>
    string costMessage(int index)
    {
        if (moveDomain == DomainType.Air)
            return $"{L.str("MoveMsg_AerialMove")} +1";
        string text = obstacleBefore(index) is var (name, cost) ? string.Create(CultureInfo.InvariantCulture, $"{name} +{cost} ") : "";
        return overruns(index) ? $"{text}{L.str("MoveMsg_Crush")} +1" : text;
    }

    /// <summary>What makes a step dearer than its ground; empty when nothing does.</summary>
    public string surcharge(int index)
    {
        const int least = 1;
        List<string> reasons = [];
        if (index > 0 && obstacleBefore(index) is var (name, cost) && cost >= least)
            reasons.Add(string.Create(CultureInfo.InvariantCulture, $"{name} +{cost}"));
        if (overruns(index))
            reasons.Add($"{L.str("MoveMsg_Crush")} +1");
        return string.Join(", ", reasons);
    }

    bool overruns(int index) => moveDomain == DomainType.Land && state(index) == RegionState.MoveSelectedCrush;

    /// <summary>What lies between the region and the last one that can be reached, and what it takes to cross it.</summary>
    (string name, float cost)? obstacleBefore(int index)
    {
        if (
            moveDomain == DomainType.Air
            || lastValidBefore(index) is not (>= 0 and var origin)
            || states[index] is RegionState.MoveSelectedPassToPort or RegionState.MoveSelectedPassFromPort
            || stack is not { isEmpty: false }
            || pMovement[origin].connectionWith(pMovement[index]) is not { } crossing
        )
            return null;
        float cost = crossing.crossCost(stack, side?.canTakeRailroad ?? false, updateStrings: true);
        return string.IsNullOrEmpty(crossing.lastCostStr) ? null : (crossing.lastCostStr, cost);
    }
}
