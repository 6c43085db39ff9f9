using System.Text.Json.Nodes;
using SkiaSharp;

namespace Orvane.World.Map;

/// <summary>Draws a simple picture of a map from a scenario's files: outlines, connections, rivers, towns and units.</summary>
static class MapSketch
{
    const float zoom = 2.5f;

    static JsonNode read(string scenario, string name) => JsonNode.Parse(File.ReadAllText(Path.Combine(scenario, name + ".json")))!;

    static (float width, float height) size(string scenario) =>
        read(scenario, "scenario") is var file && (file["scenario"] ?? file) is var record
            ? ((int)record["mapW"]!, (int)record["mapH"]!)
            : default;

    /// <summary>The height of the map divided by its width.</summary>
    public static float shape(string scenario) => size(scenario).height / size(scenario).width;

    /// <summary>Draws the map for a printed page: who holds which land, and the names.</summary>
    public static void forPlayers(SKCanvas canvas, string scenario, float width, bool inFrench)
    {
        canvas.Scale(width / size(scenario).width / zoom);
        paint(canvas, scenario, withDetails: false, name => Texts.GameTexts.all.shown(name, inFrench));
    }

    public static void draw(string scenario, string file)
    {
        var (width, height) = size(scenario);
        using SKSurface surface = SKSurface.Create(new SKImageInfo((int)(width * zoom), (int)(height * zoom)));
        paint(surface.Canvas, scenario, withDetails: true, name => name);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using SKImage image = surface.Snapshot();
        using SKData data = image.Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(file, data.ToArray());
    }

    static void paint(SKCanvas canvas, string scenario, bool withDetails, Func<string, string> called)
    {
        JsonNode read(string name) => MapSketch.read(scenario, name);
        JsonNode map = read("regions");
        var terrains = read("terrainTypes")["terraintypes"]!.AsArray().ToDictionary(t => (string)t!["id"]!, t => t!);
        var sides = read("nations")["nationSides"]!.AsArray().ToDictionary(s => (string)s!["id"]!, s => (string)s!["sideColor"]!);
        var towns = (
            File.Exists(Path.Combine(scenario, "structures.json")) ? read("structures")["structures"]!.AsArray() : []
        ).ToDictionary(s => (string)s!["id"]!, s => (string)s!["name"]!);
        var (width, height) = size(scenario);
        SKPoint at(JsonNode p, float x = 0, float y = 0) =>
            new(((float)p["x"]! + x + width / 2) * zoom, (height / 2 - (float)p["y"]! - y) * zoom);
        SKPath outline(JsonNode? region)
        {
            JsonNode place = region!["position"]!;
            using SKPathBuilder border = new();
            border.AddPoly([.. region["zone"]!.AsArray().Select(p => at(place, (float)p!["x"]!, (float)p["y"]!))]);
            return border.Detach();
        }
        using RegionNames names = new(canvas, width * zoom);
        using SKPaint fill = new() { IsAntialias = true },
            line =
                new()
                {
                    IsAntialias = true,
                    IsStroke = true,
                    StrokeWidth = 1.5f,
                    Color = 0xFF33443E,
                };
        using SKFont font = new(SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", "OpenSans-Bold.ttf")), 13);
        var regions = map["regions"]!.AsArray();
        Dictionary<string, JsonNode> byId = regions.ToDictionary(r => (string)r!["id"]!, r => r!);
        foreach (JsonNode? region in regions)
        {
            using SKPath path = outline(region);
            JsonNode ground = terrains[(string)region!["terrainId"]!];
            bool isSea = (string?)ground["domain"] == "Sea";
            // Other scenarios may have other kinds of ground.
            fill.Color = Drawings.Chart.grounds.TryGetValue((string)ground["name"]!, out uint known)
                ? known
                : Drawings.Chart.grounds[isSea ? "Shore Sea" : "Plain"];
            canvas.DrawPath(path, fill);
            if ((withDetails || !isSea) && (string?)region["sideId"] is string side)
            {
                fill.Color = SKColor.Parse(sides[side]).WithAlpha((byte)(withDetails ? 40 : 90));
                canvas.DrawPath(path, fill);
            }
            canvas.DrawPath(path, line);
        }
        foreach (JsonNode? connection in withDetails ? map["connections"]!.AsArray() : [])
        {
            string natural = (string?)connection!["naturalType"] ?? "None",
                way = (string?)connection["locomotionType"] ?? "None";
            if (natural is "None" or "Sea" or "Aerial" && way == "None")
                continue;
            line.Color =
                way.StartsWith("Rail") ? 0xFF26322F
                : way == "Port" ? 0xFF1E5292
                : way != "None" ? 0xFFB08A50
                : natural.EndsWith("River") ? 0xFF4C8296
                : 0xFF9A9A9A;
            line.StrokeWidth = way == "None" ? 1 : 3;
            SKPoint a = at(byId[(string)connection["regionA"]!]["position"]!),
                b = at(byId[(string)connection["regionB"]!]["position"]!);
            canvas.DrawLine(a, b, line);
            fill.Color = natural.EndsWith("River") ? 0xFF4C8296 : 0xFF555555;
            if (natural is not ("None" or "Sea"))
                canvas.DrawText(natural, (a.X + b.X) / 2, (a.Y + b.Y) / 2, SKTextAlign.Center, font, fill);
        }
        foreach (JsonNode? region in regions)
        {
            JsonNode place = region!["position"]!;
            fill.Color = 0xFF14211E;
            string name = called((string)region["name"]!).ToUpperInvariant();
            SKPoint middle = at(place, 0, -13);
            if (!withDetails)
            {
                using SKPath path = outline(region);
                names.write(name, path, middle);
                continue;
            }
            canvas.DrawText(name, middle, SKTextAlign.Center, font, fill);
            foreach (JsonNode? slot in region["anchors"]!.AsArray())
            {
                SKPoint point = at(place, (float)slot!["position"]!["x"]!, (float)slot["position"]!["y"]!);
                if (slot["units"] is JsonNode units)
                {
                    canvas.DrawRect(point.X - 14, point.Y - 14, 28, 28, line);
                    canvas.DrawText(units[0]!.AsArray().Count.ToString(), point.X, point.Y + 5, SKTextAlign.Center, font, fill);
                }
                else if (slot["structureId"] is JsonNode town)
                {
                    canvas.DrawCircle(point, 6, fill);
                    canvas.DrawText(towns[(string)town!], point.X + 8, point.Y + 4, SKTextAlign.Left, font, fill);
                }
            }
        }
    }
}
