using System.Globalization;
using System.Text;

namespace Orvane.Rules;

// Describes the path to the player who plans it.
public partial class MovementUnitView
{
    /// <param name="withConnection">Adds the cost of every step and the reasons for it.</param>
    /// <param name="allCostMessages">Whether steps that are not possible also show their cost. If false, they show the reason why they are
    /// not possible.</param>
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

    /// <summary>The reasons for the cost of the step.</summary>
    string costMessage(int index)
    {
        if (moveDomain == DomainType.Air)
            return $"{L.str("MoveMsg_AerialMove")} +1";
        string text = obstacleBefore(index) is var (name, cost) ? string.Create(CultureInfo.InvariantCulture, $"{name} +{cost} ") : "";
        return overruns(index) ? $"{text}{L.str("MoveMsg_Crush")} +1" : text;
    }

    /// <summary>What makes the step cost more than its terrain. Empty when nothing does.</summary>
    public string surcharge(int index) =>
        string.Join(", ", hindrances(index).Select(one => string.Create(CultureInfo.InvariantCulture, $"{one.name} +{one.cost}")));

    IEnumerable<(string name, int cost)> hindrances(int index)
    {
        const int least = 1;
        if (index > 0 && obstacleBefore(index) is var (name, cost) && cost >= least)
            yield return (name, (int)cost);
        if (overruns(index))
            yield return (L.str("MoveMsg_Crush"), 1);
    }

    /// <summary>What makes the path cost more than one over open country: each kind once, with its total cost.</summary>
    public IEnumerable<(string name, int cost)> hindrances() =>
        Enumerable
            .Range(1, Math.Max(count - 1, 0))
            .SelectMany(index => hindrances(index).Append(groundOf(index)))
            .Where(one => one.cost > 0)
            .GroupBy(one => one.name, one => one.cost)
            .Select(kind => (kind.Key, kind.Sum()));

    /// <summary>The extra cost of terrain such as forest or mountains. A road or a railway removes it.</summary>
    (string name, int cost) groundOf(int index)
    {
        var region = pMovement[index];
        bool isEased =
            moveDomain == DomainType.Air
            || lastValidBefore(index) is not (>= 0 and var origin)
            || pMovement[origin].connectionWith(region)?.cancelTerrainCost(stack, side?.canTakeRailroad ?? false) == true;
        return (L.str(region.terrain?.name), isEased ? 0 : (int)terrainCost(region) - 1);
    }

    bool overruns(int index) => moveDomain == DomainType.Land && state(index) == RegionState.MoveSelectedCrush;

    /// <summary>What the stack crosses or uses to get into the region, such as a river or a road, and what that costs.</summary>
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
