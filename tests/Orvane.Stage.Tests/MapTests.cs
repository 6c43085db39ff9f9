namespace Orvane.Stage.Tests;

public class MapTests
{
    static readonly Vector2[] triangle = [new(100, 100), new(300, 100), new(100, 300)];

    [Fact]
    public void Zooming_keeps_the_point_under_the_pointer()
    {
        var map = new MapCanvas();
        var hand = Some.stage(map);
        var pixel = new Vector2(1200, 250);
        map.camera.show(new(0, 0, 1600, 900));
        var held = map.camera.toMap(pixel);

        map.camera.zoomAt(pixel, 200);
        Assert.True(Vector2.Distance(held, map.camera.toMap(pixel)) < .01f);
        map.camera.zoomAt(pixel, 700, .3f);
        for (int frame = 0; frame < 30; frame++)
        {
            hand.run();
            Assert.True(Vector2.Distance(held, map.camera.toMap(pixel)) < .05f);
        }
        Assert.Equal(700, map.camera.reach, .01);
    }

    [Fact]
    public void A_new_camera_move_ends_the_previous_one()
    {
        var map = new MapCanvas();
        var hand = Some.stage(map);
        var first = map.camera.moveTo(new(500, 0), 1);
        hand.run(.3f);
        map.camera.moveTo(new(-40, 20), .2f);
        hand.run(1);
        Assert.True(first.isOver);
        Assert.Equal(new Vector2(-40, 20), map.camera.center);
    }

    [Fact]
    public void Clicks_hit_regions_and_pieces_where_they_are_drawn_at_any_zoom()
    {
        string clicked = "";
        var region = new MapArea(triangle) { fill = Color.Green, clicked = () => clicked += "region " };
        var piece = new Node
        {
            size = new(40, 30),
            surface = new Flat(Color.Red),
            position = new(150, 150),
            clicked = () => clicked += "piece ",
        };
        var map = new MapCanvas
        {
            usualZoom = 2,
            children =
            {
                new MapGround { children = { region } },
                new MapLayer { growth = .5f, children = { piece } },
            },
        };
        var hand = Some.stage(map);

        foreach (float reach in (float[])[450, 120])
        {
            map.camera.center = new(200, 200);
            map.camera.reach = reach;
            click(new(120, 240));
            click(new(280, 280));
            hand.click(piece);
            // When the map is enlarged, the piece grows more slowly than the land, so a place close beside it is land again.
            click(new Vector2(150, 150) + new Vector2(0, 19 * MathF.Sqrt(map.camera.zoom / 2) / map.camera.zoom));
        }
        Assert.Equal("region piece region region piece region ", clicked);

        void click(Vector2 place)
        {
            // Quick clicks so close to each other would count as a double click.
            hand.run(.6f);
            hand.stage.pointer.moveTo(map.camera.toWindow(place));
            hand.stage.pointer.press();
            hand.stage.pointer.release();
        }
    }

    [Fact]
    public void A_region_without_lines_is_still_drawn()
    {
        var map = new MapCanvas { children = { new MapGround { children = { new MapArea(triangle) { fill = Color.Green } } } } };
        var hand = Some.stage(map);
        map.camera.show(new(0, 0, 400, 400));
        Notebook painter = new();
        hand.stage.draw(painter);
        Assert.Contains(Color.Green, painter.colors);
    }

    /// <summary>If only colours change, the old drawing gets new colours. The result must be the same as a new drawing.</summary>
    [Fact]
    public void A_recoloured_region_looks_like_a_newly_drawn_one()
    {
        Color ink = Color.Black;
        (Color wash, Band[] bands, Color fill)[] looks =
        [
            (Color.Red, [new(8, 10, ink), new(0, 8, Color.Red)], default),
            (Color.Blue, [new(8, 10, ink), new(0, 8, Color.Blue)], default),
            (ink, [new(8, 10, ink), new(0, 8, ink)], default),
            (Color.Red, [new(8, 10, ink), new(0, 8, Color.Red)], default),
            (Color.Red, [new(8, 12, ink), new(0, 8, Color.Red)], default),
            (Color.Blue, [new(8, 12, ink)], default),
            (Color.Blue, [new(8, 12, ink)], Color.Green),
            (Color.Red, [new(8, 12, ink)], default),
            (default, [new(8, 12, ink)], default),
        ];
        MapArea changing = new(triangle);
        var drawn = looks.Select(look => (drawnWith(changing, look), drawnWith(new(triangle), look))).ToList();
        Assert.All(drawn, pair => Assert.Equal(pair.Item2, pair.Item1));

        static List<Vertex> drawnWith(MapArea area, (Color wash, Band[] bands, Color fill) look)
        {
            (area.wash, area.bands, area.fill) = look;
            area.prepare();
            Notebook painter = new();
            area.draw(painter, Matrix3x2.Identity);
            return painter.corners;
        }
    }

    [Fact]
    public void Neighbouring_regions_share_one_border()
    {
        Vector2[] left = [new(0, 0), new(10, 0), new(10, 5), new(10, 10), new(0, 10)],
            right = [new(20, 0), new(10, 0), new(10, 5), new(10, 10), new(20, 10)];
        var borders = Border.between([left, right]);
        var common = Assert.Single(borders, border => border.left >= 0);
        Assert.Equal(3, common.points.Count);
        Assert.Equal(2, borders.Count(border => border.left < 0));

        // After they were made rough, the outlines must still meet in every point.
        Vector2[] roughLeft = Outline.roughen(left, 1),
            roughRight = Outline.roughen(right, 1);
        Assert.True(roughLeft.Length > 30);
        Assert.True(Border.between([roughLeft, roughRight]).Single(border => border.left >= 0).points.Count > 10);
    }

    [Theory]
    [InlineData("0 0, 10 0, 10 10, 0 10", 100)]
    [InlineData("0 0, 0 10, 10 10, 10 0", 100)]
    [InlineData("0 0, 10 0, 10 10, 5 2, 0 10", 60)]
    [InlineData("0 0, 5 0, 5 0, 10 0, 10 10, 0 10", 100)]
    [InlineData("0 0, 10 0", 0)]
    public void The_whole_area_inside_an_outline_is_filled(string points, float area)
    {
        Vector2[] outline =
        [
            .. points.Split(", ").Select(point => point.Split(' ')).Select(pair => new Vector2(float.Parse(pair[0]), float.Parse(pair[1]))),
        ];
        var triangles = Outline.triangulate(outline);
        float sum = 0;
        for (int i = 0; i < triangles.Length; i += 3)
            sum += Outline.turn([outline[triangles[i]], outline[triangles[i + 1]], outline[triangles[i + 2]]]) / 2;
        Assert.Equal(area, sum, .001);
    }
}
