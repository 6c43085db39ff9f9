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

    /// What makes the price of the step.
    string costMessage(int index)
    {
        if (moveDomain == DomainType.Air)
            return $"{L.str("MoveMsg_AerialMove")} +1";
        if (lastValidBefore(index) is var origin && origin < 0)
            return "";

        string text = "";
        if (
            states[index] is not (RegionState.MoveSelectedPassToPort or RegionState.MoveSelectedPassFromPort)
            && stack is { isEmpty: false }
            && pMovement[origin].connectionWith(pMovement[index]) is { } crossing
        )
        {
            float cost = crossing.crossCost(stack, side?.canTakeRailroad ?? false, updateStrings: true);
            if (!string.IsNullOrEmpty(crossing.lastCostStr))
                text = string.Create(CultureInfo.InvariantCulture, $"{crossing.lastCostStr} +{cost} ");
        }
        return moveDomain == DomainType.Land && states[index] == RegionState.MoveSelectedCrush
            ? $"{text}{L.str("MoveMsg_Crush")} +1"
            : text;
    }
}
