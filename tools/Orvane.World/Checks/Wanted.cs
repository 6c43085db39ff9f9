using System.Reflection;
using Orvane.Rules;
using Orvane.Rules.Checks;

namespace Orvane.World.Checks;

/// <summary>A picture or a sound that the game asks for, and what it is to show or tell.</summary>
sealed record WantedFile(string path, string subject);

/// <summary>Everything that has to be drawn and recorded, read from the data that asks for it.</summary>
static class Wanted
{
    public static int list(string assets)
    {
        List<WantedFile> missing = [.. everything(new GameFiles(assets)).Where(file => !File.Exists(Path.Combine(assets, file.path)))];
        foreach (WantedFile file in missing)
            Console.WriteLine($"{file.path} | {file.subject}");
        Console.WriteLine($"{missing.Count} wanted");
        return 0;
    }

    public static IEnumerable<WantedFile> everything(GameFiles game) =>
        game.scenarios.SelectMany(ofScenario).Concat(ofGame).DistinctBy(file => file.path);

    public static IEnumerable<WantedFile> ofScenario(ScenarioFiles war)
    {
        foreach (Entry entry in war.entries)
        {
            if (entry.key == "battleBackgroundImage")
                yield return new($"Graphics/Battlefields/{entry.text}", $"behind battles: {entry.owner}");
            else if (entry.key.EndsWith("Sounds") || entry.key.EndsWith("Ambiences"))
                yield return new($"Sounds/Default/{entry.text}.mp3", entry.key);
            else if (entry.text.EndsWith(".png"))
                yield return new(
                    $"Scenarios/{war.name}/Images/{folderOf(entry)}/{entry.text}",
                    entry.file == "scenario.json" ? entry.key : $"{entry.owner}, {entry.key}"
                );
        }
    }

    static string folderOf(Entry entry) =>
        entry switch
        {
            { file: "cards.json", key: "picture" } => PathGameData.scenarioTutorialResourcesDir,
            { file: "cards.json" } => PathGameData.scenarioCardsResourcesDir,
            { file: "units.json" } => PathGameData.scenarioUnitsResourcesDir,
            { file: "nations.json" } => PathGameData.scenarioNationsResourcesDir,
            { file: "structures.json" } => PathGameData.scenarioStructuresResourcesDir,
            { file: "terrainTypes.json" } => PathGameData.scenarioTerrainTypesResourcesDir,
            _ => PathGameData.scenarioCustomResourcesDir,
        };

    /// <summary>The game's own pictures and sounds are the names that its table of paths holds.</summary>
    public static IEnumerable<WantedFile> ofGame =>
        [
            .. from property in typeof(PathGameData).GetProperties(BindingFlags.Public | BindingFlags.Static)
            where property.PropertyType == typeof(string) && property.GetValue(null) is string path && path.EndsWith(".png")
            select new WantedFile(inAssets((string)property.GetValue(null)!), property.Name),
            .. from constant in typeof(PathGameData).GetFields(BindingFlags.Public | BindingFlags.Static)
            where constant.IsLiteral && constant.GetRawConstantValue() is string path && path.Contains('/') && !path.EndsWith('/')
            let name = (string)constant.GetRawConstantValue()!
            select new WantedFile(name + (name.StartsWith("Sounds") ? ".mp3" : ".png"), constant.Name),
            .. Enum.GetValues<NaturalType>()
                .Select(PathGameData.connectionNaturalImage)
                .Where(path => path != "")
                .Select(path => new WantedFile(inAssets(path), "a battle across it")),
            .. Enum.GetNames<CursorType>()
                .Skip(1)
                .SelectMany(Drawings.Pointers.files)
                .Select(file => new WantedFile($"Data/Images/Cursors/{file}", "a pointer")),
            .. Enum.GetValues<StoreProductCategory>()
                .Select(PathGameData.pathToProductCategoryImg)
                .Where(path => path != "")
                .Select(path => new WantedFile(path + ".png", "scenarios of one time")),
            .. new[] { "English", "French" }.Select(language => new WantedFile(
                $"{PathGameData.optionsResourcesLanguagesFlagPath}{language}.png",
                "the flag of a language"
            )),
            .. Sounds.Music.pieces.Select(piece => new WantedFile(
                $"{PathGameData.gameMusicDir}/{piece.name}.mp3",
                "music, played in turn"
            )),
        ];

    static string inAssets(string path) => Path.GetRelativePath(PathGameData.assetsRoot, path).Replace('\\', '/');
}

/// <summary>Once the pictures and sounds of a scenario have been made: are they all there?</summary>
sealed class Pictures : ShippedQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war, GameFiles game) =>
        !Directory.Exists(Path.Combine(war.folder, PathGameData.gameLevelsImagesDir))
            ? []
            : from file in Wanted.ofScenario(war).DistinctBy(file => file.path)
            let own = $"Scenarios/{war.name}/"
            let isOwn = file.path.StartsWith(own)
            let name = isOwn ? file.path[own.Length..] : file.path
            let path = Path.Combine(isOwn ? war.folder : game.folder, name)
            let fault = !File.Exists(path) ? "is missing"
            : !isWhole(path) ? "is damaged"
            : null
            where fault != null
            select new Complaint(name, file.subject, fault);

    /// <summary>A picture begins and ends as pictures do: half of one would show nothing.</summary>
    static bool isWhole(string path)
    {
        byte[] content = File.ReadAllBytes(path);
        return path.EndsWith(".png")
            ? content is [0x89, (byte)'P', (byte)'N', (byte)'G', .., (byte)'I', (byte)'E', (byte)'N', (byte)'D', _, _, _, _]
            : content.Length > 0;
    }
}
