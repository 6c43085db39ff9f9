using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Orvane.World;

/// <summary>Makes files, but only if something from which they are made has changed since the last time.</summary>
sealed class Workshop(string assets, string craft)
{
    string ledger => Path.Combine(assets, "..", "artifacts", "made", craft + ".txt");

    /// <summary>Makes the products if one of their materials has changed. `materials` are files and folders.</summary>
    public void make(IEnumerable<string> materials, Func<IEnumerable<(string path, Func<byte[]> make)>> products)
    {
        string mark = markOf(materials);
        string[] last = File.Exists(ledger) ? File.ReadAllLines(ledger) : [];
        if (last.Length > 1 && last[0] == mark && last.Skip(1).All(path => File.Exists(Path.Combine(assets, path))))
            return;
        ConcurrentDictionary<string, bool> made = [];
        Parallel.ForEach(products().DistinctBy(product => product.path), product =>
        {
            write(Path.Combine(assets, product.path), product.make());
            made[product.path] = true;
        });
        foreach (string old in last.Skip(1).Where(path => !made.ContainsKey(path)))
            if (File.Exists(Path.Combine(assets, old))) // File.Delete fails when the whole folder is missing
                File.Delete(Path.Combine(assets, old));
        Directory.CreateDirectory(Path.GetDirectoryName(ledger)!);
        File.WriteAllLines(ledger, [mark, .. made.Keys.Order(StringComparer.Ordinal)]);
        Console.WriteLine($"{craft}: {made.Count} made");
    }

    // Does not write an unchanged file, so that it keeps its time and nothing that depends on it is built again.
    static void write(string file, byte[] content)
    {
        if (File.Exists(file) && File.ReadAllBytes(file).AsSpan().SequenceEqual(content))
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, content);
    }

    static string markOf(IEnumerable<string> materials)
    {
        using IncrementalHash sum = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (string file in materials.SelectMany(filesIn))
            sum.AppendData(File.ReadAllBytes(file));
        return Convert.ToHexString(sum.GetHashAndReset());
    }

    static IEnumerable<string> filesIn(string path) =>
        Directory.Exists(path) ? Directory.EnumerateFiles(path, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal) : [path];
}
