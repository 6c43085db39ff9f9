namespace Orvane.Rules;

/// <summary>Both ends included. A file may hold a reversed range; it contains nothing.</summary>
public partial class IntRange
{
    public int min { get; private set; }
    public int max { get; private set; }

    public IntRange(int min, int max) => (this.min, this.max) = (min, Math.Max(min, max));

    public bool contains(int i) => min <= i && i <= max;

    public Dictionary<string, object?> toDictionary() => new() { ["boundaries"] = new List<int> { min, max } };

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (ParserUtil.getIntListFromDict(dictionary, "boundaries") is not [int first, int second]) return false;
        (min, max) = (first, second);
        return true;
    }
}
