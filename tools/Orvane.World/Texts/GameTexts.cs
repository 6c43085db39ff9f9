using Orvane.World.Data;

namespace Orvane.World.Texts;

/// <summary>The game's own texts. They are in the text files next to this class, one for each subject.</summary>
static class GameTexts
{
    public static readonly TextTable all = readAll();

    static TextTable readAll()
    {
        TextTable table = new();
        foreach (string name in typeof(GameTexts).Assembly.GetManifestResourceNames().Where(n => n.EndsWith(".txt")).Order())
        {
            using StreamReader reader = new(typeof(GameTexts).Assembly.GetManifestResourceStream(name)!);
            table.read(reader.ReadToEnd());
        }
        return table;
    }
}
