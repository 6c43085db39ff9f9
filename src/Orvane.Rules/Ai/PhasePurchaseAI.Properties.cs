using System.Globalization;

namespace Orvane.Rules;

// How the money is shared out. What the file leaves out stays as it was.
public partial class PhasePurchaseAI
{
    float budgetReplacement = 0.5f,
        budgetPurchaseUnit = 0.2f,
        budgetPurchaseCard = 0.2f,
        replaceChancePerUnit = 0.8f;

    // The order of the file counts: of several bounds the first above the number holds.
    List<KeyValuePair<DomainType, float>> pPurchaseBudgetDomain = [];
    Dictionary<int, float> purchaseCard = [];
    List<KeyValuePair<int, List<KeyValuePair<int, int>>>> purchaseCountForPoolBudget = [];

    void updateProperties() => fromDictionary(AI.getProperties(GamePhaseType.Purchase));

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        if (table(dictionary, "budgetRepartition") is { } shares)
        {
            budgetReplacement = ParserUtil.getFloatFromDict(shares, "replacement", budgetReplacement);
            budgetPurchaseUnit = ParserUtil.getFloatFromDict(shares, "purchaseUnit", budgetPurchaseUnit);
            budgetPurchaseCard = ParserUtil.getFloatFromDict(shares, "purchaseCard", budgetPurchaseCard);
        }
        replaceChancePerUnit = ParserUtil.getFloatFromDict(dictionary, "replaceChancePerUnit", replaceChancePerUnit);
        if (table(dictionary, "purchaseUnitDomainRepartition") is { } domainShares)
            pPurchaseBudgetDomain =
            [
                .. from name in domainShares.Keys
                let domain = EnumTypes.str2EnumType(name, DomainType.None)
                where domain != DomainType.None
                select KeyValuePair.Create(domain, ParserUtil.getFloatFromDict(domainShares, name, 0)),
            ];
        if (table(dictionary, "purchaseCardsForOwned") is { } chances)
            purchaseCard = numbered(chances)
                .ToDictionary(entry => entry.Key, entry => ParserUtil.getFloatFromDict(chances, entry.Value, 0));
        if (table(dictionary, "purchaseCountForPoolBudget") is { } pools)
            purchaseCountForPoolBudget =
            [
                .. from pool in numbered(pools)
                let budgets = table(pools, pool.Value)
                where budgets != null
                let counts = numbered(budgets)
                    .ConvertAll(bound => KeyValuePair.Create(bound.Key, ParserUtil.getInt32FromDict(budgets, bound.Value, 0)))
                where counts.Count > 0
                select KeyValuePair.Create(pool.Key, counts),
            ];
        return true;
    }

    static Dictionary<string, object?>? table(Dictionary<string, object?> dictionary, string key) =>
        ParserUtil.getFromDict<Dictionary<string, object?>>(dictionary, key);

    /// The keys that are numbers, in the order of the file, each with its text.
    static List<KeyValuePair<int, string>> numbered(Dictionary<string, object?> table) =>
        [
            .. table
                .Keys.Where(key => int.TryParse(key, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _))
                .Select(key => KeyValuePair.Create(int.Parse(key, CultureInfo.InvariantCulture), key)),
        ];
}
