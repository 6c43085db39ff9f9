namespace Orvane.Rules;

// What the computer thinks of the path.
public partial class QV_StackPath
{
    static readonly DomainType[] domains = [DomainType.Air, DomainType.Land, DomainType.Sea, DomainType.Space];
    readonly Dictionary<DomainType, int> pObjectiveValue = [];

    /// <summary>For all domains only when a single one has a value.</summary>
    public int objectiveValue(DomainType domain) => domain switch
    {
        DomainType.None => 0,
        DomainType.All => pObjectiveValue.Count == 1 ? pObjectiveValue.Values.First() : 0,
        _ => pObjectiveValue.GetValueOrDefault(domain),
    };
}
