using System.Numerics;
using System.Text.Json.Nodes;
using Orvane.Rules;

namespace Orvane.App.Tests;

/// The Marrow Line as it stands in its files, drawn with everything that the canvas can do.
sealed class MapSheet : Screen
{
    const float pixel = Terrain.pixel;

    static readonly Dictionary<string, Terrain> terrains = new()
    {
        ["Plain"] = Terrain.plain, ["Farmland"] = Terrain.farmland, ["Forest"] = Terrain.forest, ["Hills"] = Terrain.hills,
        ["Mountains"] = Terrain.mountains, ["Shore Sea"] = Terrain.shore, ["Open Sea"] = Terrain.sea
    };

    sealed record Region(string name, Terrain terrain, SideLook? side, Vector2 middle, Vector2[] outline, Vector2[] smooth)
    {
        public bool isSea => terrain.drawings == null;
    }

    public readonly MapCanvas canvas;
    readonly List<Region> regions = [];
    readonly Dictionary<string, int> places = [];
    readonly MapGround ground = new() { lineGrowth = .5f };
    readonly MapLayer marks = new(), names = new() { growth = .5f }, pieces = new() { growth = .6f };
    JsonNode map = null!;

    public MapSheet()
    {
        name = "demo-map";
        surface = new Flat(Palette.deepSea);
        canvas = add(new MapCanvas { usualZoom = 2, children = { ground, marks, names, pieces } });
        read();
        drawRegions();
        drawWays();
        drawWar();
    }

    protected override void loaded()
    {
        stage!.layout();
        canvas.camera.show(new(-400, -225, 800, 450));
    }

    public MapLayer counters => pieces;

    void read()
    {
        string folder = Path.Combine(PathGameData.assetsRoot, "Scenarios", "MarrowLine");
        JsonNode file(string name) => JsonNode.Parse(File.ReadAllText(Path.Combine(folder, name + ".json")))!;
        map = file("regions");
        var ground = file("terrainTypes")["terraintypes"]!.AsArray().ToDictionary(one => (string)one!["id"]!, one => terrains[(string)one!["name"]!]);
        var sides = file("nations")["nationSides"]!.AsArray().ToDictionary(one => (string)one!["id"]!, one => look((string)one!["name"]!));
        foreach (var region in map["regions"]!.AsArray())
        {
            var middle = point(region!["position"]!);
            // The outline's own numbers are rounded: rounded again in their place, neighbours agree.
            Vector2[] outline = [.. region["zone"]!.AsArray().Select(one => middle + point(one!)).Select(one => new Vector2(MathF.Round(one.X, 1), MathF.Round(one.Y, 1)))];
            places[(string)region["id"]!] = regions.Count;
            regions.Add(new((string)region["name"]!, ground[(string)region["terrainId"]!], (string?)region["sideId"] is { } side ? sides[side] : null, middle, Outline.roughen(outline, 3.5f, .13f), Outline.smooth(outline, passes: 2)));
        }
        static Vector2 point(JsonNode node) => new((float)node["x"]!, -(float)node["y"]!);
    }

    static SideLook look(string side) => side switch { "Velmar" => SideLook.red, "Sorrin" => SideLook.blue, "Dask" => SideLook.ochre, _ => SideLook.neutral };

    void drawRegions()
    {
        var borders = Border.between([.. regions.Select(region => region.outline)]);
        bool isLand(int place) => place >= 0 && !regions[place].isSea;
        foreach (var region in regions)
            ground.add(new MapArea(region.outline)
            {
                fill = region.terrain.color, scatter = region.terrain.drawings, wash = region.side is { } side && !region.isSea ? side.color.faded(.07f) : default,
                order = region.isSea ? 0 : 2, name = region.name
            });
        foreach (var border in borders)
        {
            bool right = isLand(border.right), left = isLand(border.left);
            if (right != left && border.left >= 0) ground.add(new MapLine(border.points, MapBands.shallows) { order = 1 });
            if (right || left)
            {
                SideLook? mine = right ? regions[border.right].side : null, other = left ? regions[border.left].side : null;
                if (mine != other)
                {
                    if (mine != null) ground.add(new MapLine(border.points, MapBands.frontier(mine)) { order = 3 });
                    if (other != null) ground.add(new MapLine(border.points.Reverse(), MapBands.frontier(other)) { order = 3 });
                }
            }
            ground.add(new MapLine(border.points, right && left ? MapBands.region : right || left ? MapBands.coast : MapBands.seaBorder) { order = 4 });
        }
        foreach (var connection in map["connections"]!.AsArray())
        {
            if (!((string)connection!["naturalType"]!).EndsWith("River")) continue;
            int a = places[(string)connection["regionA"]!], b = places[(string)connection["regionB"]!];
            foreach (var border in borders)
                if (border.right == Math.Min(a, b) && border.left == Math.Max(a, b)) ground.add(new MapLine(border.points, MapBands.river) { order = 5 });
        }
    }

    void drawWays()
    {
        foreach (var connection in map["connections"]!.AsArray())
        {
            string kind = (string)connection!["locomotionType"]!;
            if (kind == "None" || kind == "Port") continue;
            Vector2 from = regions[places[(string)connection["regionA"]!]].middle, to = regions[places[(string)connection["regionB"]!]].middle;
            var bend = (from + to) / 2 + new Vector2(from.Y - to.Y, to.X - from.X) * .12f;
            ground.add(new MapLine(Outline.curve([from, bend, to], 3), kind.StartsWith("Rail") ? MapBands.railway : MapBands.road) { order = kind.StartsWith("Rail") ? 7 : 6 });
        }
    }

    static readonly string[] figures = ["infantry", "cavalry", "artillery", "armoured-train"];

    sealed class Counter(string picture) : CounterFace
    {
        protected override void appeared() => figure = stage!.pictures.get(Icons.figure(picture));
    }

    void drawWar()
    {
        foreach (var region in regions)
        {
            Node text = region.isSea ? new Label(region.name) { font = Cuts.seaName, color = Palette.riverEdge } : new RegionName(region.name, region.side);
            names.add(text).position = region.middle + new Vector2(0, region.isSea ? 0 : 18);
        }
        int count = 0;
        foreach (var region in regions.Where(region => region.side != null && !region.isSea))
            if (count++ % 3 == 0)
                pieces.add(new Counter(figures[count % figures.Length]) { side = region.side!, strength = (count % 9 + 1).ToString(), pile = count % 3, moves = (MovesLeft)(count % 4), chosen = count == 10, position = region.middle });

        var land = regions.Where(region => !region.isSea).ToList();
        Region[] march = [.. new[] { "Osterlee", "Sallowfield", "Iskerry" }.Select(name => land.First(region => region.name == name))];
        marks.add(new MapArea(march[2].smooth) { wash = Palette.signal.faded(.25f), bands = MapBands.state(Palette.signal), name = "goal" });
        marks.add(new MapArea(march[1].smooth) { wash = Palette.signal.faded(.12f), bands = MapBands.state(Palette.signal, true) });
        foreach (var region in regions.Where(region => region.middle.X < -210))
            marks.add(new MapArea(region.outline) { wash = Palette.hex(0xB4C0BD).faded(.66f), stripes = new(Palette.hex(0x7F918F).faded(.45f), 1.2f * pixel, 10 * pixel, -45) });
        var battle = land.First(region => region.side == SideLook.blue && region.middle.X > -60);
        marks.add(new MapArea(battle.outline) { stripes = new(Palette.hex(0x8A938C).faded(.6f), 6 * pixel, 8 * pixel) });
        marks.add(new MapArrow
        {
            path = [.. march.Select(region => region.middle)], fill = Palette.signal, rim = Palette.ink,
            shaft = (7 * pixel, 15 * pixel), headSize = new(34 * pixel, 38 * pixel), rimWidth = 2.5f * pixel
        });
        marks.add(new Burst(Palette.paper, reach: 20, size: 6) { position = battle.middle, name = "dust" });
    }
}
