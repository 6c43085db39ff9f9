using System.Globalization;

namespace Orvane.Rules;

// Reads how the money is divided. Values that the file does not contain stay unchanged.
public partial class PhasePurchaseAI
{
    float budgetReplacement = 0.5f,
        budgetPurchaseUnit = 0.2f,
        budgetPurchaseCard = 0.2f,
        replaceChancePerUnit = 0.8f;

    // These lists must keep the order of the file, because the computer goes through them in this order.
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
        {
            pPurchaseBudgetDomain = [];
            foreach (string name in domainShares.Keys)
                if (EnumTypes.str2EnumType(name, DomainType.None) is not DomainType.None and var domain)
                    pPurchaseBudgetDomain.Add(new(domain, ParserUtil.getFloatFromDict(domainShares, name, 0)));
        }
        if (table(dictionary, "purchaseCardsForOwned") is { } chances)
            purchaseCard = numbered(chances)
                .ToDictionary(entry => entry.Key, entry => ParserUtil.getFloatFromDict(chances, entry.Value, 0));
        if (table(dictionary, "purchaseCountForPoolBudget") is { } pools)
        {
            purchaseCountForPoolBudget = [];
            foreach (var (pool, text) in numbered(pools))
                if (table(pools, text) is { } budgets && numbered(budgets) is { Count: > 0 } bounds)
                    purchaseCountForPoolBudget.Add(
                        new(
                            pool,
                            bounds.ConvertAll(one => KeyValuePair.Create(one.Key, ParserUtil.getInt32FromDict(budgets, one.Value, 0)))
                        )
                    );
        }
        return true;
    }

    static Dictionary<string, object?>? table(Dictionary<string, object?> dictionary, string key) =>
        ParserUtil.getFromDict<Dictionary<string, object?>>(dictionary, key);

    /// <summary>Returns those keys of the table that are numbers, in the order of the file, each with its original text.</summary>
    static List<KeyValuePair<int, string>> numbered(Dictionary<string, object?> table)
    {
        List<KeyValuePair<int, string>> all = [];
        foreach (string key in table.Keys)
            if (int.TryParse(key, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number))
                all.Add(new(number, key));
        return all;
    }
}
