namespace Orvane.Bench;

/// <summary>A map that is larger than that of any shipped scenario.</summary>
sealed class GreatMap : Screen
{
    public const int regionCount = 300,
        counterCount = 1000,
        nameCount = 50;
    const int across = 20,
        down = 15;
    const float cell = 78;

    readonly MapCanvas canvas;
    readonly MapGround ground = new() { lineGrowth = .5f };
    readonly MapLayer names = new() { growth = .5f },
        pieces = new() { growth = .6f };

    public GreatMap()
    {
        canvas = add(new MapCanvas { usualZoom = 1, children = { ground, names, pieces } });
        Terrain[] terrains = [Terrain.plain, Terrain.farmland, Terrain.forest, Terrain.hills, Terrain.mountains];
        SideLook[] sides = [SideLook.red, SideLook.blue, SideLook.ochre, SideLook.neutral];
        List<Vector2[]> outlines = [];
        for (int i = 0; i < regionCount; i++)
        {
            int x = i % across,
                y = i / across;
            outlines.Add(Outline.roughen([corner(x, y), corner(x + 1, y), corner(x + 1, y + 1), corner(x, y + 1)], 6));
            var terrain = terrains[i * 7 % terrains.Length];
            ground.add(
                new MapArea(outlines[i])
                {
                    fill = terrain.color,
                    scatter = terrain.drawings,
                    wash = sides[x / 5].color.faded(.07f),
                }
            );
        }
        foreach (var border in Border.between(outlines))
            ground.add(new MapLine(border.points, MapBands.region) { order = 1 });
        for (int i = 0; i < nameCount; i++)
            names.add(new RegionName("Region " + i, sides[i % 4])).position =
                corner(i * 6 % across, i * 6 / across) + new Vector2(cell / 2);
        for (int i = 0; i < counterCount; i++)
        {
            var place =
                corner(i % regionCount % across, i % regionCount / across)
                + new Vector2(20 + 12 * (i / regionCount), 24 + 9 * (i / regionCount));
            pieces.add(
                new Counter
                {
                    side = sides[i % 4],
                    strength = (i % 12 + 1).ToString(),
                    pile = i % 3,
                    moves = (MovesLeft)(i % 4),
                    position = place,
                }
            );
        }
    }

    /// <summary>Moves the camera: first everything is visible, then nearer parts all over the map.</summary>
    public void look(int frame)
    {
        float time = frame / 60f,
            zoom = .5f + .5f * MathF.Cos(time * .7f);
        canvas.camera.reach = 150 + 450 * zoom;
        canvas.camera.center =
            new Vector2(across, down) * cell / 2 + (1 - zoom) * 300 * new Vector2(MathF.Sin(time), MathF.Cos(time * 1.3f));
    }

    static Vector2 corner(int x, int y) => new(x * cell + MathF.Sin(x * 5 + y * 3) * 11, y * cell + MathF.Cos(x * 3 + y * 7) * 11);

    sealed class Counter : CounterFace
    {
        protected override void appeared() => figure = stage!.pictures.get(Icons.figure("infantry"));
    }
}
