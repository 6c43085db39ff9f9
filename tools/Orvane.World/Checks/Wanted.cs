using System.Reflection;
using Orvane.Rules;
using Orvane.Rules.Checks;

namespace Orvane.World.Checks;

/// <summary>A picture or a sound that the game needs, and what it is for.</summary>
/// <param name="otherwise">Another place where the file may be.</param>
sealed record WantedFile(string path, string subject, string? otherwise = null);

/// <summary>Lists all pictures and sounds that the game needs, by reading the data that name them.</summary>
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
                yield return new($"Sounds/Default/{entry.text}.mp3", entry.key, $"Scenarios/{war.name}/Sounds/{entry.text}.mp3");
            else if (isPicture(entry.text) || entry.text != "" && alwaysPictures.Contains(entry.key))
                yield return new(
                    $"Scenarios/{war.name}/Images/{folderOf(entry)}/{entry.text}",
                    entry.file == "scenario.json" ? entry.key : $"{entry.owner}, {entry.key}",
                    // The pictures of a side may be with those of the nations, or with those of the whole scenario.
                    entry.key
                        is "sideFlag"
                            or "iconAnonymousUnits"
                        ? $"Scenarios/{war.name}/Images/{PathGameData.scenarioCustomResourcesDir}/{entry.text}"
                        : null
                );
        }
    }

    // For these keys even a name without an extension means a picture.
    static readonly HashSet<string> alwaysPictures =
    [
        .. "stamp stampImage picture infoImage flagTexture backgroundMap loadingScreen".Split(' '),
    ];

    static bool isPicture(string name) =>
        Path.GetExtension(name).ToLowerInvariant()
            is ".png"
                or ".jpg"
                or ".jpeg"
                or ".tif"
                or ".tiff"
                or ".gif"
                or ".bmp"
                or ".webp"
                or ".svg";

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

    /// <summary>The pictures and sounds of the game itself: all that `PathGameData` names.</summary>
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

/// <summary>Checks that all pictures and sounds of a scenario exist, as soon as it has a folder for them.</summary>
sealed class Pictures : ShippedQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war, GameFiles game)
    {
        string own = $"Scenarios/{war.name}/";
        return !Directory.Exists(Path.Combine(war.folder, PathGameData.gameLevelsImagesDir))
            ? []
            : from file in Wanted.ofScenario(war).DistinctBy(file => file.path)
            let path = fileOf(file.path)
            let found = File.Exists(path) || file.otherwise == null ? path : fileOf(file.otherwise)
            let fault = !File.Exists(found) ? "is missing"
            : isReadable(found) ? null
            : Path.GetExtension(found).ToLowerInvariant() is ".png" or ".jpg" or ".jpeg" or ".mp3" ? "is damaged"
            : "is of a kind that the game cannot read: save it as .png or .jpg"
            where fault != null
            select new Complaint(file.path[(file.path.StartsWith(own) ? own.Length : 0)..], file.subject, fault);

        string fileOf(string path) => path.StartsWith(own) ? Path.Combine(war.folder, path[own.Length..]) : Path.Combine(game.folder, path);
    }

    /// <summary>Whether the file begins and ends like a picture. Half a picture would show nothing.</summary>
    static bool isReadable(string path)
    {
        byte[] content = File.ReadAllBytes(path);
        return Path.GetExtension(path).ToLowerInvariant() switch
        {
            ".png" => content is [0x89, (byte)'P', (byte)'N', (byte)'G', .., (byte)'I', (byte)'E', (byte)'N', (byte)'D', _, _, _, _],
            // Cameras write more data after the end of the picture.
            ".jpg" or ".jpeg" => content is [0xFF, 0xD8, ..] && content.AsSpan().LastIndexOf([(byte)0xFF, (byte)0xD9]) > content.Length / 2,
            ".mp3" => content.Length > 0,
            _ => false,
        };
    }
}
