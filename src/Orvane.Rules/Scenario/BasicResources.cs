namespace Orvane.Rules;

/// <summary>Gold and victory points, for example of a treasury, an income, a price or a gain.</summary>
public class BasicResources
{
    public int income { get; set; }
    public int victoryPoints { get; set; }

    public BasicResources() { }

    public BasicResources(int income, int victoryPoints) => (this.income, this.victoryPoints) = (income, victoryPoints);

    public BasicResources(BasicResources? other)
        : this(other?.income ?? 0, other?.victoryPoints ?? 0) { }

    public static BasicResources operator -(BasicResources b1, BasicResources b2)
    {
        ArgumentNullException.ThrowIfNull(b1);
        ArgumentNullException.ThrowIfNull(b2);
        return new(b1.income - b2.income, b1.victoryPoints - b2.victoryPoints);
    }

    public Dictionary<string, object?> toDictionary() => new() { ["income"] = income, ["victoryPoints"] = victoryPoints };

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        income = ParserUtil.getInt32FromDict(dictionary, "income", income);
        victoryPoints = ParserUtil.getInt32FromDict(dictionary, "victoryPoints", victoryPoints);
        return true;
    }

    public override string ToString() => $"{income} $ - {victoryPoints} VP";
}
