using Orvane.Rules;
using Orvane.World.Scenarios;

namespace Orvane.World;

static class Commands
{
    public static string assets { get; } = PathGameData.assetsRoot;

    public static int run(string[] words)
    {
        switch (words.FirstOrDefault())
        {
            case "make":
                writeData(assets);
                art();
                Documents.Library.print(assets);
                return 0;
            case "data":
                writeData(assets);
                Documents.Library.print(assets);
                return 0;
            case "art":
                art();
                return 0;
            case "icons":
                icons();
                return 0;
            case "documents":
                Documents.Library.print(assets);
                return 0;
            case "sketch" when words.Length == 3:
                Map.MapSketch.draw(Directory.Exists(words[1]) ? words[1] : Path.Combine(assets, "Scenarios", words[1]), words[2]);
                return 0;
            case "shrink" when words.Length == 3:
                File.WriteAllBytes(words[2], Drawings.PalettePng.shrunk(words[1], 960));
                return 0;
            case "check":
                return Checks.Checker.run(words.ElementAtOrDefault(1) ?? assets);
            case "pack" when words.Length > 2:
                return new Store.Shelf(words[1]).put(words.Skip(2));
            case "wanted":
                return Checks.Wanted.list(assets);
            default:
                Console.WriteLine(
                    """
                    make                      writes maps, armies, cards, texts, pictures, sounds and documents into assets
                    data                      writes only maps, armies, cards, texts and documents
                    art                       draws and plays only what has changed of the pictures and sounds
                    check [FOLDER]            looks for mistakes in all of it, or in the scenario of that folder
                    pack SHELF FOLDER...      puts scenarios on the shelf from which the game fetches them
                    wanted                    lists the pictures and sounds that are still to be made
                    documents                 prints the rules, the manual and the sheets of the scenarios
                    icons                     prints the drawings of tools/Orvane.World/Drawings as white masks
                    sketch SCENARIO FILE.png  draws a scenario's map as it stands in its files; SCENARIO may be any folder
                    shrink FROM.png TO.png    makes a picture of the screen small enough for a page
                    """
                );
                return words.Length == 0 ? 0 : 2;
        }
    }

    public static string source => Path.GetFullPath(Path.Combine(assets, "..", "tools", "Orvane.World"));

    static void art()
    {
        icons();
        string drawings = Path.Combine(source, "Drawings");
        string[] scenarios = Directory.GetFiles(Path.Combine(assets, "Scenarios"), "*.json", SearchOption.AllDirectories);
        using Drawings.Gallery gallery = new(drawings);
        new Workshop(assets, "pictures").make(
            [drawings, Path.Combine(source, "Checks", "Wanted.cs"), .. scenarios.Order(StringComparer.Ordinal)],
            () => gallery.pictures(new(assets))
        );
        new Workshop(assets, "sounds").make([Path.Combine(source, "Sounds")], () => Sounds.SoundRoom.sounds);
    }

    static void icons()
    {
        string drawings = Path.Combine(source, "Drawings"),
            images = Path.Combine(assets, "Data", "Images");
        Drawings.IconPress.print(Path.Combine(drawings, "icons"), Path.Combine(images, "Icons"));
        Drawings.IconPress.print(Path.Combine(drawings, "figures"), Path.Combine(images, "Figures"));
    }

    /// <summary>Writes maps, armies, cards and texts.</summary>
    public static void writeData(string folder)
    {
        Common.CommonData.write(folder);
        string scenarios = Path.Combine(folder, "Scenarios");
        FirstSmoke.write().write(scenarios);
        MarrowLine.write().write(scenarios);
    }
}
