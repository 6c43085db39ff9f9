using Orvane.Rules;
using Orvane.Rules.Checks;
using Orvane.World.Checks;
using SkiaSharp;

namespace Orvane.World.Drawings;

/// <summary>Draws all pictures that the game needs.</summary>
sealed class Gallery(string drawings) : IDisposable
{
    readonly Motifs motifs = new(drawings);
    readonly Dictionary<string, string> cards = table(drawings, "cards"), units = table(drawings, "units"), places = table(drawings, "places"), leaders = table(drawings, "portraits"), posters = table(drawings, "posters"), icons = table(drawings, "icons");

    /// <summary>Reads a table of scenes: a name, and the words that describe its picture.</summary>
    static Dictionary<string, string> table(string drawings, string name) =>
        File.ReadLines(Path.Combine(drawings, "scenes", name + ".txt")).Where(line => line.Contains('|')).Select(line => line.Split('|', 2)).ToDictionary(pair => pair[0].Trim(), pair => pair[1].Trim());

    /// <summary>All pictures: their paths in the folder of assets, and the functions that draw them.</summary>
    public IEnumerable<(string path, Func<byte[]> draw)> pictures(GameFiles game)
    {
        foreach (ScenarioFiles war in game.scenarios)
        {
            Dictionary<string, Side> sides = owners(war);
            yield return ($"Scenarios/{war.name}/Images/Scenario/map.png", () => map(war));
            yield return ($"Scenarios/{war.name}/Images/Scenario/loading.png", () => poster(posters.GetValueOrDefault(war.name) ?? posters["Default"]));
            foreach (WantedFile file in Wanted.ofScenario(war).Where(file => file.path.EndsWith(".png")))
                yield return (file.path, () => ofScenario(file, sides));
        }
        yield return (PathGameData.menuBackground + ".png", () => drawn(1600, 900, 1, canvas => new Chart(game.scenarios[0], motifs).paintShadow(canvas, new(25, 20), 250, 1600, 900)));
        yield return ("Graphics/Icon.ico", AppIcon.forFile);
        yield return ("Graphics/Icon.bmp", AppIcon.forWindow);
        foreach (WantedFile file in Wanted.ofGame.Where(file => file.path.EndsWith(".png")))
            yield return (file.path, () => ofGame(file));
    }

    /// <summary>Finds the side of each picture of a card or a unit, because the picture has its colours.</summary>
    static Dictionary<string, Side> owners(ScenarioFiles war)
    {
        Dictionary<string, Side> owners = [];
        foreach (Thing side in war.all("side"))
        {
            Side look = Side.of(Scenarios.ScenarioBook.slug(side.name)) ?? Side.freeLands;
            HashSet<string> nations = [.. side.record.records("nations").Select(nation => nation.text("id")!)];
            foreach (Thing card in war.all("card").Where(card => card.record.text("sideId") == side.id))
                foreach (Entry picture in war.entries.Where(entry => entry.file == "cards.json" && entry.owner == card.name && entry.text.EndsWith(".png"))) owners[picture.text] = look;
            foreach (Thing unit in war.all("unit").Where(unit => nations.Contains(unit.record.text("nationId") ?? ""))) owners[unit.record.text("stamp")!] = look;
        }
        return owners;
    }

    byte[] ofScenario(WantedFile file, Dictionary<string, Side> owners)
    {
        string name = Path.GetFileNameWithoutExtension(file.path), folder = Path.GetFileName(Path.GetDirectoryName(file.path)!);
        Side side = owners.GetValueOrDefault(name + ".png") ?? Side.of(name) ?? Side.common;
        return folder switch
        {
            "Cards" => scene(side, cards.GetValueOrDefault(name) ?? plainCard, 184),
            "Tutorial" => scene(side, cards[name], 224),
            "Units" => units.GetValueOrDefault(name[(side.name.Length + 1)..]) is { } troops && name.StartsWith(side.name) ? scene(side, troops, 224) : portrait(side, name),
            "Nations" when name.EndsWith("-flag") => Heraldry.flag(side, name[..^5] == side.name ? "" : name[..^5]),
            "Structures" when places.ContainsKey(name) => scene(Side.common, places[name], 224),
            "TerrainTypes" => ground(name.Replace("-info", "")),
            "Battlefields" => panorama(name),
            _ => icon(icons.GetValueOrDefault(name) ?? throw nobody(file)),
        };
    }

    // For cards that have no scene yet.
    const string plainCard = "land, rays 92 88, flag 92 98 76";

    byte[] ofGame(WantedFile file)
    {
        string name = Path.GetFileNameWithoutExtension(file.path);
        if (file.path.Contains("/Cursors/")) return new Pointers(motifs).of(file.path);
        if (file.path.Contains("/Languages/")) return Heraldry.language(name);
        if (file.path.Contains("/ProductCategories/")) return scene(Side.common, places[name], 184);
        if (name.StartsWith("Seal_")) return seal(name["Seal_".Length..]);
        if (file.path == PathGameData.menuBanners + ".png") return Heraldry.banners();
        if (file.path == PathGameData.menuPoster + ".png") return poster(posters["Menu"], 232, 8, foot: 0);
        if (name == "DefaultScenarioImage") return poster(posters["Default"]);
        if (besieged.TryGetValue(name, out string? walls)) return siege(walls);
        if (obstacles.TryGetValue(name, out string? between)) return obstacle(between);
        return icon(icons.GetValueOrDefault(name) ?? throw nobody(file));
    }

    /// <summary>Draws a seal for the first screen, which names the makers of the game.</summary>
    static byte[] seal(string name)
    {
        using Svg.Skia.SKSvg svg = new();
        var drawing = svg.Load(Path.Combine(Commands.source, "Drawings", "seals", name + ".svg")) ?? throw new InvalidDataException(name);
        return drawn(drawing.CullRect.Width, drawing.CullRect.Height, 2, canvas => canvas.DrawPicture(drawing, -drawing.CullRect.Left, -drawing.CullRect.Top));
    }

    static readonly Dictionary<string, string> obstacles = new()
    {
        ["BeachBattleImage"] = "beach", ["MountainCrestBattleImage"] = "crest", ["MountainPassBattleImage"] = "pass", ["ClearBattleImage"] = "strait",
        ["MinorRiverBattleImage"] = "river", ["MajorRiverBattleImage"] = "great-river", ["SeaBattleImage"] = "sea",
    };

    static readonly Dictionary<string, string> besieged = new() { ["SiegeBattleImage"] = "fort", ["SiegeTownImage"] = "town" };

    static InvalidDataException nobody(WantedFile file) => new($"Nobody draws {file.path} ({file.subject}).");

    /// <summary>Cards are shown at 184 x 112, units and lessons at 224 x 112. Both are drawn at twice this size.</summary>
    byte[] scene(Side side, string words, float width) => drawn(width, 112, 2, canvas => new Scene(motifs, canvas, side, width, 112).paint(words));

    byte[] portrait(Side side, string name)
    {
        string[] parts = (leaders.GetValueOrDefault(name) ?? leaders["someone"]).Split('|');
        return drawn(224, 112, 2, canvas =>
        {
            new Scene(motifs, canvas, side, 224, 112).paint(parts[0]);
            new Portrait(canvas, side, parts[1].Split(',', StringSplitOptions.TrimEntries)).paint(new(112, 54));
        });
    }

    const float posterHigh = 180;

    // Screens write words over the lower end of a scenario's picture, so only ground is drawn there.
    const float posterFoot = 16;

    /// <summary>A picture with a slanting strip for each side, for the loading screen and for the right part of the main menu.</summary>
    byte[] poster(string words, float posterWide = 320, float scale = 5, float foot = posterFoot) => drawn(posterWide, posterHigh, scale, canvas =>
    {
        string[] strips = words.Split(';', StringSplitOptions.TrimEntries);
        float wide = posterWide / strips.Length, lean = 11, part = 1 - foot / posterHigh;
        canvas.Clear(Side.ink);
        for (int i = 0; i < strips.Length; i++)
        {
            string[] strip = strips[i].Split(':', 2);
            Side side = Side.of(strip[0])!;
            float left = i == 0 ? -lean : i * wide + .7f, right = i == strips.Length - 1 ? posterWide + lean : (i + 1) * wide - .7f;
            using SKPathBuilder edge = new();
            edge.AddPoly([new(left + lean, -1), new(right + lean, -1), new(right - lean, posterHigh + 1), new(left - lean, posterHigh + 1)]);
            using SKPath shape = edge.Detach();
            canvas.Save();
            canvas.ClipPath(shape, SKClipOperation.Intersect, true);
            canvas.Translate(i * wide - lean, 0);
            canvas.Save();
            canvas.Scale(part);
            new Scene(motifs, canvas, side, (wide + 2 * lean) / part, posterHigh).paint(strip[1], foot / part);
            canvas.Restore();
            side.paintHoist(canvas, new(0, 0, wide + 2 * lean, 9), side == Side.sorrin ? 1.5f : 2.6f);
            using SKPaint ink = Brush.fill(Side.ink);
            canvas.DrawRect(0, 9, wide + 2 * lean, 1, ink);
            canvas.Restore();
        }
    });

    // The size at which the menu shows the whole picture.
    const float mapWide = 617, mapHigh = 632;

    /// <summary>The middle of the map, where the sides meet, for the menu.</summary>
    byte[] map(ScenarioFiles war) => drawn(mapWide, mapHigh, 2, canvas =>
    {
        SKSize all = new((float)war.scenario.number("mapW"), (float)war.scenario.number("mapH"));
        float wide = MathF.Min(470, MathF.Min(all.Width, all.Height * mapWide / mapHigh));
        new Chart(war, motifs).paint(canvas, new(0, 0), wide, mapWide, mapHigh);
    });

    static byte[] panorama(string terrain) => drawn(Panorama.width, Panorama.height, 1, canvas => new Panorama(canvas).paint(terrain));

    static byte[] obstacle(string between) => drawn(Panorama.width, Panorama.height, 1, canvas => new Panorama(canvas).paintObstacle(between));

    /// <summary>The walls or roofs in the middle of a siege. The rest stays transparent, because the
    /// picture is laid over the battlefield.</summary>
    byte[] siege(string figure) => drawn(Panorama.width, Panorama.height, 1, canvas =>
    {
        using SKPaint shade = Brush.fill(Side.ink.WithAlpha(60));
        canvas.DrawOval(800, 597, 272, 22, shade);
        motifs.paint(canvas, figure, Side.common, new(800, 598), 170);
    });

    /// <summary>A piece from the upper part of a battlefield, in the size of a unit's picture.</summary>
    static byte[] ground(string terrain) => drawn(224, 112, 2, canvas =>
    {
        canvas.Scale(.25f);
        canvas.Translate(-380, -40);
        new Panorama(canvas).paint(terrain);
    });

    byte[] icon(string name) => drawn(128, 128, 1, canvas => motifs.paint(canvas, name, Side.common, new(64, 128), 128, alone: SKColors.White, isIcon: true));

    public static byte[] drawn(float width, float height, float scale, Action<SKCanvas> paint)
    {
        using SKSurface surface = SKSurface.Create(new SKImageInfo((int)MathF.Round(width * scale), (int)MathF.Round(height * scale), SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Scale(scale);
        paint(surface.Canvas);
        return PalettePng.of(surface);
    }

    public void Dispose() => motifs.Dispose();
}
