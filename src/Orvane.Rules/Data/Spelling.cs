namespace Orvane.Rules;

/// <summary>Suggests the right word for a misspelt one.</summary>
public static class Spelling
{
    /// <summary>The most similar of the known words, as a question to append to a message. Empty when none is similar.</summary>
    public static string hint(string word, IEnumerable<string> known)
    {
        string? nearest = known.MinBy(one => distance(word, one));
        return nearest != null && distance(word, nearest) <= Math.Max(1, word.Length / 3) ? $": did you mean {nearest}?" : "";
    }

    /// <summary>How many letters must be added, removed or replaced to turn one word into the other. A letter that differs only in its case
    /// counts as one fifth of a letter.</summary>
    static double distance(string a, string b)
    {
        double[] row = [.. Enumerable.Range(0, b.Length + 1).Select(i => (double)i)];
        for (int i = 1; i <= a.Length; i++)
        {
            double corner = row[0];
            row[0] = i;
            for (int j = 1; j <= b.Length; j++)
            {
                double exchange =
                    a[i - 1] == b[j - 1] ? 0
                    : char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0.2
                    : 1;
                (corner, row[j]) = (row[j], Math.Min(corner + exchange, Math.Min(row[j], row[j - 1]) + 1));
            }
        }
        return row[^1];
    }
}
