namespace Orvane.Rules;

/// <summary>The single obstacle that keeps supply from reaching a region.</summary>
/// <param name="card">The card that blocks supply. Null when it is not a card.</param>
public sealed record SupplyBarrier(SupplyBarrierType type, QV_Card? card = null);

public enum SupplyBarrierType
{
    Card,
    Blockade,
    ForeignLand,
}

// Finds out why a region gets no supply, to explain the reason to players whose units have no supply.
public partial class ZUN_PhaseSupply
{
    sealed record Way(SupplyBarrier barrier, HashSet<QV_Region> fed);

    /// <summary>Returns a function that names the barrier that keeps supply from a region. The function returns null when no single barrier
    /// is the reason. If there is a choice, it names a card or a blockade rather than foreign land, because these may end soon, while land
    /// has to be taken.</summary>
    public static Func<QV_Region, SupplyBarrier?> barriers(ScenarioController sc, QV_NationSide side)
    {
        List<Way> ways = [];
        SupplyBarrier[] all =
        [
            .. sc
                .cards.Where(card => card.isActive && card.getEffects<CardEffect>(true).Exists(closesWays))
                .Select(card => new SupplyBarrier(SupplyBarrierType.Card, card)),
            new(SupplyBarrierType.Blockade),
            new(SupplyBarrierType.ForeignLand),
        ];
        return region =>
        {
            for (int i = 0; i < all.Length; i++)
            {
                if (i == ways.Count)
                    ways.Add(new(all[i], fed(sc, side, all[i])));
                if (ways[i].fed.Contains(region))
                    return ways[i].barrier;
            }
            return null;
        };
    }

    static bool closesWays(CardEffect effect) =>
        effect is BlockPortSupplyEffect or ForbidDomainMovesEffect or SetConnectionLocomotionTypeEffect;

    /// <summary>The regions that supply would reach for this side if the barrier `lifted` did not exist and the side owned the regions in
    /// `taken`.</summary>
    static HashSet<QV_Region> fed(ScenarioController sc, QV_NationSide side, SupplyBarrier? lifted, IReadOnlySet<QV_Region>? taken = null)
    {
        HashSet<QV_Region> reached =
        [
            .. sc.regions.regions.Where(region =>
                isSourceOf(region, side) || region.isSupplySource && region.canSupply(side) && taken?.Contains(region) == true
            ),
        ];
        Stack<QV_Region> spreading = new(reached);
        while (spreading.TryPop(out var from))
            foreach (var dest in from.neighbours)
                if (!reached.Contains(dest) && leads(from, dest, side, sc, lifted, taken))
                {
                    reached.Add(dest);
                    spreading.Push(dest);
                }
        return reached;
    }
}
