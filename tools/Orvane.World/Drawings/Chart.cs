using Orvane.Rules.Checks;
using SkiaSharp;

namespace Orvane.World.Drawings;

/// <summary>Draws the map of a scenario as players will see it, for the picture in the menu.</summary>
sealed class Chart
{
    sealed record Country(string id, string terrain, Side? side, SKPoint hub, SKPoint[] outline, SKPath shape)
    {
        public bool isSea => terrain.EndsWith("Sea");
    }

    // At the usual zoom a pixel of the screen is half a map unit.
    const float pixel = .5f;
    static readonly SKColor line = 0xFF33443E, water = 0xFFA9C8D0, riverEdge = 0xFF4C8296, riverBlue = 0xFFA9D0DC;

    /// <summary>The colours of the kinds of ground, here and on printed maps.</summary>
    public static readonly Dictionary<string, uint> grounds = new()
    {
        ["Plain"] = 0xFFD8DCC3,
        ["Farmland"] = 0xFFE0DDBB,
        ["Forest"] = 0xFFC3D0AE,
        ["Hills"] = 0xFFD6D0B6,
        ["Mountains"] = 0xFFCFCDC3,
        ["Shore Sea"] = 0xFFA9C8D0,
        ["Open Sea"] = 0xFF9ABDC7,
    };

    readonly List<Country> countries = [];
    readonly ScenarioFiles war;
    readonly Motifs motifs;

    public Chart(ScenarioFiles war, Motifs motifs)
    {
        this.war = war;
        this.motifs = motifs;
        foreach (Thing region in war.all("region"))
        {
            SKPoint hub = point(region.record, "position");
            SKPoint[] outline = [.. region.record.records("zone").Select(corner => hub + new SKPoint((float)corner.number("x"), -(float)corner.number("y")))];
            using SKPathBuilder path = new();
            path.AddPoly(outline);
            countries.Add(new(region.id, war.find("terrain", region.record.text("terrainId"))!.name,
                war.find("side", region.record.text("sideId")) is { } owner ? Side.of(Scenarios.ScenarioBook.slug(owner.name)) : null, hub, outline, path.Detach()));
        }
    }

    static SKPoint point(Record record, string key) => record[key] is Record place ? new((float)place.number("x"), -(float)place.number("y")) : default;

    /// <summary>Draws the map. `middle` and `wide` choose the part of it that fills the picture.</summary>
    public void paint(SKCanvas canvas, SKPoint middle, float wide, float width, float height)
    {
        canvas.Clear(water);
        canvas.Save();
        canvas.Scale(width / wide);
        canvas.Translate(wide / 2 - middle.X, wide * height / width / 2 - middle.Y);
        paintSea(canvas);
        foreach (Country land in countries.Where(country => !country.isSea)) paintLand(canvas, land);
        paintBorders(canvas);
        paintWays(canvas);
        paintStacks(canvas, middle, wide, wide * height / width);
        canvas.Restore();
    }

    /// <summary>Draws only coasts and borders, hardly visible on the dark ground behind the menu.</summary>
    public void paintShadow(SKCanvas canvas, SKPoint middle, float wide, float width, float height)
    {
        canvas.Clear(0xFF102521);
        canvas.Scale(width / wide);
        canvas.Translate(wide / 2 - middle.X, wide * height / width / 2 - middle.Y);
        float point = wide / width;
        using SKPaint border = Brush.line(0xFF1D3B35, 1.5f * point), band = Brush.line(0xFF1D3B35, 19 * point), coast = Brush.line(0xFF35584F, 1.6f * point);
        foreach (SKPaint pen in new[] { border, band, coast })
        {
            pen.StrokeJoin = SKStrokeJoin.Round;
            pen.PathEffect = SKPathEffect.CreateDiscrete(6 * point, 2.2f * point, 7);
        }
        var shared = sharedLines().ToLookup(piece => piece.one.isSea != piece.other.isSea, piece => (piece.from, piece.to, piece.one, piece.other));
        void draw(bool shore, SKPaint pen)
        {
            foreach (var line in shared[shore].Where(piece => !(piece.one.isSea && piece.other.isSea)).GroupBy(piece => (piece.one, piece.other)))
            {
                using SKPath path = joined(line.Select(piece => (piece.from, piece.to)));
                canvas.DrawPath(path, pen);
            }
        }
        draw(false, border);
        draw(true, band);
        draw(true, coast);
    }

    void paintSea(SKCanvas canvas)
    {
        foreach (Country sea in countries.Where(country => country.isSea))
        {
            using SKPaint fill = Brush.fill(grounds[sea.terrain]);
            canvas.DrawPath(sea.shape, fill);
        }
        using SKPaint border = Brush.line(riverEdge.WithAlpha(150), pixel);
        border.PathEffect = SKPathEffect.CreateDash([3.5f, 2.5f], 0);
        foreach (Country sea in countries.Where(country => country.isSea)) canvas.DrawPath(sea.shape, border);
        foreach (var (wide, part) in new[] { (68, .16f), (40, .3f), (18, .5f) })
        {
            using SKPaint shallows = Brush.line(Side.mix(water, 0xFFE9F3F2, part), wide * pixel);
            shallows.StrokeJoin = SKStrokeJoin.Round;
            foreach (Country land in countries.Where(country => !country.isSea)) canvas.DrawPath(land.shape, shallows);
        }
    }

    void paintLand(SKCanvas canvas, Country land)
    {
        uint tone = grounds[land.terrain];
        using SKPaint fill = Brush.fill(land.side is { } owner ? Side.mix(tone, owner.colour, .07f) : tone);
        canvas.DrawPath(land.shape, fill);
        float step = land.terrain switch { "Forest" => 9, "Mountains" => 13.5f, "Hills" => 16, "Farmland" => 20, _ => 22 };
        Random chance = new((int)land.hub.X * 31 + (int)land.hub.Y);
        SKRect area = land.shape.Bounds;
        for (float y = area.Top; y < area.Bottom; y += step * .8f)
            for (float x = area.Left; x < area.Right; x += step)
            {
                SKPoint at = new(x + chance.NextSingle() * step * .8f, y + chance.NextSingle() * step * .6f);
                if (land.shape.Contains(at.X - 5, at.Y - 4) && land.shape.Contains(at.X + 5, at.Y + 4) && land.shape.Contains(at.X - 5, at.Y + 4) && land.shape.Contains(at.X + 5, at.Y - 4))
                    strew(canvas, land.terrain, at, pixel * (.85f + chance.NextSingle() * .35f));
            }
    }

    static void strew(SKCanvas canvas, string terrain, SKPoint at, float size)
    {
        void fill(SKColor colour, string path)
        {
            using SKPaint paint = Brush.fill(colour);
            canvas.path(paint, path);
        }
        void draw(SKColor colour, float width, string path)
        {
            using SKPaint paint = Brush.line(colour, width);
            canvas.path(paint, path);
        }
        void disc(SKColor colour, float x, float y, float radius)
        {
            using SKPaint paint = Brush.fill(colour);
            canvas.DrawCircle(x, y, radius, paint);
        }
        // A round hill, darker on its shady side.
        void rise(float x, float foot, float wide, float high)
        {
            string back = FormattableString.Invariant($"M{x - wide} {foot}A{wide} {high} 0 0 1 {x + wide} {foot}");
            fill(0xFFDACFB2, back + "Z");
            fill(0xFFBFB08C, FormattableString.Invariant($"M{x + wide * .45f} {foot}L{x + wide * .42f} {foot - high * .5f}L{x + wide * .26f} {foot - high * .966f}A{wide} {high} 0 0 1 {x + wide} {foot}Z"));
            draw(0xFFA4946F, 1, back);
        }
        canvas.Save();
        canvas.Translate(at.X, at.Y);
        canvas.Scale(size);
        switch (terrain)
        {
            case "Forest":
                ReadOnlySpan<(float x, float y, float radius)> crown = [(-4.2f, 1.4f, 4.3f), (4.3f, 1.2f, 4.5f), (.2f, -2.8f, 5.4f)];
                fill(0xFF7A7355, "M-1 4H1V8.6H-1Z");
                foreach (var (x, y, radius) in crown) disc(0xFF6E8759, x, y, radius);
                foreach (var (x, y, radius) in crown) disc(0xFF93A777, x - .9f, y - 1.1f, radius - 1);
                break;
            case "Mountains":
                fill(0xFFECE4DC, "M-17 11L-10 1L0 -13V11Z");
                fill(0xFFA8A198, "M0 -13L5 -4L17 11H4L5.500 2L1 -4Z");
                fill(0xFFECE4DC, "M0 -4L5.500 2L4 11H0Z");
                draw(0xFF6F6A66, 1, "M-17 11L-10 1L-6 2L0 -13L6 -4L9 -5L17 11");
                break;
            case "Hills":
                rise(7, 2, 9, 8);
                rise(-3, 4, 13, 9);
                break;
            case "Farmland": draw(0xFFB9AD74, 1.1f, "M-7 -2L6 -5M-6 1.200L7 -1.800M-5 4.400L8 1.400"); break;
            default: draw(0xFFB4B394, .9f, "M-4 -1L-2.500 3M0 -3V3M4 -1L2.500 3"); break;
        }
        canvas.Restore();
    }

    /// <summary>Returns the pieces of border that two regions share, with both regions.</summary>
    IEnumerable<(SKPoint from, SKPoint to, Country one, Country other)> sharedLines()
    {
        static (int, int) key(SKPoint point) => ((int)MathF.Round(point.X * 10), (int)MathF.Round(point.Y * 10));
        Dictionary<((int, int), (int, int)), Country> seen = [];
        foreach (Country country in countries)
            for (int i = 0; i < country.outline.Length; i++)
            {
                SKPoint from = country.outline[i], to = country.outline[(i + 1) % country.outline.Length];
                if (seen.TryGetValue((key(to), key(from)), out Country? other)) yield return (from, to, country, other);
                else seen[(key(from), key(to))] = country;
            }
    }

    void paintBorders(SKCanvas canvas)
    {
        ILookup<(Country, Country), (SKPoint from, SKPoint to)> shared = sharedLines().ToLookup(piece => (piece.one, piece.other), piece => (piece.from, piece.to));
        Dictionary<string, Country> byId = countries.ToDictionary(country => country.id);
        foreach (var border in shared)
        {
            using SKPath path = joined(border);
            var (one, other) = border.Key;
            if (one.side != other.side || one.isSea != other.isSea)
                foreach (Country land in new[] { one, other }.Where(country => !country.isSea && country.side is { } owner && owner != Side.freeLands)) paintFrontier(canvas, land, path);
        }
        using SKPaint region = Brush.line(line, 1.5f * pixel), coast = Brush.line(line, 2 * pixel);
        foreach (var border in shared)
        {
            var (one, other) = border.Key;
            if (one.isSea && other.isSea) continue;
            using SKPath path = joined(border);
            canvas.DrawPath(path, one.isSea != other.isSea ? coast : region);
        }
        foreach (Thing connection in war.all("connection").Where(way => way.record.text("naturalType")!.EndsWith("River")))
        {
            Country one = byId[connection.record.text("regionA")!], other = byId[connection.record.text("regionB")!];
            using SKPath path = joined(shared[(one, other)].Concat(shared[(other, one)]));
            float wide = connection.record.text("naturalType") == "BigRiver" ? 9 : 6.5f;
            using SKPaint edge = Brush.line(riverEdge, wide * pixel), blue = Brush.line(riverBlue, (wide - 2.5f) * pixel);
            canvas.DrawPath(path, edge);
            canvas.DrawPath(path, blue);
        }
    }

    static SKPath joined(IEnumerable<(SKPoint from, SKPoint to)> pieces)
    {
        using SKPathBuilder path = new();
        SKPoint? last = null;
        foreach (var (from, to) in pieces)
        {
            if (last != from) path.MoveTo(from);
            path.LineTo(to);
            last = to;
        }
        return path.Detach();
    }

    static void paintFrontier(SKCanvas canvas, Country land, SKPath border)
    {
        Side side = land.side!;
        canvas.Save();
        canvas.ClipPath(land.shape, SKClipOperation.Intersect, true);
        using SKPaint band = Brush.line(side.colour, 14 * pixel), second = Brush.line(side == Side.sorrin ? Side.paper : Side.ink, (side == Side.sorrin ? 10 : 14) * pixel), third = Brush.line(side.colour, 6 * pixel);
        band.StrokeJoin = second.StrokeJoin = third.StrokeJoin = SKStrokeJoin.Round;
        canvas.DrawPath(border, band);
        if (side == Side.dask)
        {
            second.PathEffect = SKPathEffect.CreateDash([3, 4.5f], 0);
            second.StrokeCap = SKStrokeCap.Butt;
        }
        if (side != Side.velmar) canvas.DrawPath(border, second);
        if (side == Side.sorrin) canvas.DrawPath(border, third);
        canvas.Restore();
    }

    void paintWays(SKCanvas canvas)
    {
        Dictionary<string, Country> byId = countries.ToDictionary(country => country.id);
        var shared = sharedLines().ToLookup(piece => (piece.one.id, piece.other.id));
        foreach (bool rails in new[] { false, true })
            foreach (Thing connection in war.all("connection"))
            {
                string way = connection.record.text("locomotionType")!;
                if (rails != way.StartsWith("Rail") || !rails && !way.Contains("Road")) continue;
                Country one = byId[connection.record.text("regionA")!], other = byId[connection.record.text("regionB")!];
                var border = shared[(one.id, other.id)].Concat(shared[(other.id, one.id)]).ToList();
                if (border.Count == 0) continue;
                SKPoint over = border[border.Count / 2].from;
                using SKPathBuilder builder = new();
                builder.MoveTo(one.hub);
                builder.QuadTo(new((one.hub.X + over.X) / 2 + 4, (one.hub.Y + over.Y) / 2 + 3), over);
                builder.QuadTo(new((other.hub.X + over.X) / 2 - 4, (other.hub.Y + over.Y) / 2 - 3), other.hub);
                using SKPath path = builder.Detach();
                using SKPaint edge = Brush.line(rails ? 0xFF26322F : 0xFF7C6A4A, (rails ? 2 : 5) * pixel), inner = Brush.line(rails ? 0xFF26322F : 0xFFF4EAD0, (rails ? 7.5f : 3) * pixel);
                if (rails)
                {
                    inner.PathEffect = SKPathEffect.CreateDash([.75f, 3], 0);
                    inner.StrokeCap = SKStrokeCap.Butt;
                }
                canvas.DrawPath(path, edge);
                canvas.DrawPath(path, inner);
            }
    }

    void paintStacks(SKCanvas canvas, SKPoint middle, float wide, float high)
    {
        List<SKPoint> taken = [];
        SKRect view = SKRect.Create(middle.X - wide / 2 + 16, middle.Y - high / 2 + 16, wide - 32, high - 32);
        var stacks = war.all("region").SelectMany(region => region.record.records("anchors").Select(slot => (region, units: slot.texts("units").ToList()))).Where(stack => stack.units.Count > 0);
        foreach (var (region, units) in stacks.OrderByDescending(stack => stack.units.Count).ThenBy(stack => stack.region.id))
        {
            SKPoint at = point(region.record, "position");
            if (!view.Contains(at) || taken.Any(other => SKPoint.Distance(other, at) < 42)) continue;
            string? stamp = units.Select(id => war.find("unit", id)!.record).Where(unit => unit.text("category") == "Combat").Select(unit => unit.text("stamp")).FirstOrDefault();
            if (stamp == null || Side.of(stamp) is not { } side) continue;
            taken.Add(at);
            canvas.Save();
            canvas.Translate(at.X - 12, at.Y - 12);
            canvas.Scale(pixel);
            Heraldry.paintCounter(canvas, side);
            motifs.paint(canvas, "figures/" + figure(stamp), side, new(29, 39), 31, alone: side.figures);
            canvas.Restore();
        }
    }

    static string figure(string stamp) => stamp[(stamp.LastIndexOf('-') + 1)..^4] switch
    {
        "guns" or "garrison" or "flak" => "artillery",
        "cavalry" => "cavalry",
        "train" => "armoured-train",
        "fighter" or "bomber" => "biplane",
        "airship" => "airship",
        "cruiser" or "battleship" or "transport" => "ironclad",
        "destroyer" or "submarine" => "torpedo-boat",
        _ => "infantry",
    };
}
