using System.Globalization;
using System.Text.RegularExpressions;

namespace Orvane.World.Sounds;

/// <summary>A chord. `at` is its beginning and `beats` its length, both in beats.</summary>
sealed record Chord(double at, double beats, int root, int bass, int[] tones);

/// <summary>Reads notes and chords in the notation of musicians.</summary>
static partial class Harmony
{
    static readonly Dictionary<char, int> letters = new()
    {
        ['c'] = 0,
        ['d'] = 2,
        ['e'] = 4,
        ['f'] = 5,
        ['g'] = 7,
        ['a'] = 9,
        ['b'] = 11,
    };

    static readonly Dictionary<string, int[]> kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["dim"] = [0, 3, 6, 9],
        ["sus"] = [0, 5, 7],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["aug"] = [0, 4, 8],
    };

    [GeneratedRegex(@"^([a-gr])((?:is|es)*)([',]*)(\d+)?(\.*)$")]
    private static partial Regex note { get; }

    [GeneratedRegex(@"^([A-G])([#b]?)([a-z0-9]*)(?:/([A-G])([#b]?))?(?::([\d.]+))?$")]
    private static partial Regex chord { get; }

    /// <summary>Reads notes like "c'4. d'8 r2": c' is middle C, r a rest, and the number the part of a whole note. A length also counts for
    /// the following notes, until another one comes.</summary>
    public static IEnumerable<(int? key, double beats)> notes(string text)
    {
        double beats = 1;
        foreach (string word in text.Split([' ', '\n', '\r', '|'], StringSplitOptions.RemoveEmptyEntries))
        {
            Match match = note.Match(word);
            if (!match.Success)
                throw new FormatException($"{word} is no note.");
            if (match.Groups[4].Success)
                beats = 4d / int.Parse(match.Groups[4].Value) * (2 - Math.Pow(.5, match.Groups[5].Length));
            if (word[0] == 'r')
                yield return (null, beats);
            else
                yield return (
                    48
                        + letters[word[0]]
                        + bent(match.Groups[2].Value, "is", "es")
                        + 12 * (match.Groups[3].Value.Count(c => c == '\'') - match.Groups[3].Value.Count(c => c == ',')),
                    beats
                );
        }
    }

    static int bent(string signs, string up, string down) => (signs.Split(up).Length - signs.Split(down).Length);

    /// <summary>Reads chords like "C F/A:2 G7:2". The number after the colon is the length in beats;
    /// without it a chord lasts a whole bar.</summary>
    public static List<Chord> chords(string text, double bar)
    {
        List<Chord> chords = [];
        double at = 0;
        foreach (string word in text.Split([' ', '\n', '\r', '|'], StringSplitOptions.RemoveEmptyEntries))
        {
            Match match = chord.Match(word);
            if (!match.Success)
                throw new FormatException($"{word} is no chord.");
            int tone(int letter, int sign) =>
                (letters[char.ToLowerInvariant(match.Groups[letter].Value[0])] + bent(match.Groups[sign].Value, "#", "b") + 12) % 12;
            double beats = match.Groups[6].Success ? double.Parse(match.Groups[6].Value, CultureInfo.InvariantCulture) : bar;
            int root = tone(1, 2);
            chords.Add(
                new(
                    at,
                    beats,
                    root,
                    match.Groups[4].Success ? tone(4, 5) : root,
                    [.. kinds[match.Groups[3].Value].Select(step => (root + step) % 12)]
                )
            );
            at += beats;
        }
        return chords;
    }

    /// <summary>Chooses the keys of a chord between two limits. Each voice stays as near as possible to its last key.</summary>
    public static int[] voiced(Chord chord, int[]? before, int low, int high, int voices)
    {
        List<int> keys = [.. Enumerable.Range(low, high - low + 1).Where(key => chord.tones.Contains(key % 12))];
        int[] wanted = before ?? [.. Enumerable.Range(0, voices).Select(i => low + (high - low) * (2 * i + 1) / (2 * voices))];
        List<int> chosen = [];
        foreach (int voice in wanted)
        {
            IEnumerable<int> free = keys.Where(key => !chosen.Contains(key));
            if (!free.Any())
                break;
            // A tone that no voice has yet is preferred, even if it is a little farther away.
            chosen.Add(
                free.MinBy(key =>
                    Math.Abs(key - voice) * 10 + (chosen.Any(other => other % 12 == key % 12) ? 25 : 0) + (key % 12 == chord.root ? 0 : 1)
                )
            );
        }
        return [.. chosen.Order()];
    }
}
