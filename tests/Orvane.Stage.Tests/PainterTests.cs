using System.Diagnostics;
using StbImageSharp;

namespace Orvane.Stage.Tests;

/// <summary>Tests what a window shows, pixel by pixel.</summary>
[Trait("Category", "Window")]
public class PainterTests
{
    static Func<int, int, Color> shown(params Node[] nodes)
    {
        ImageResult? image = null;
        Studio.play(new(new PictureStore(AppContext.BaseDirectory)), hand =>
        {
            var screen = hand.stage.screens.push(new Screen { surface = new Flat(Color.Black) });
            foreach (var node in nodes)
                screen.add(node);
            hand.run();
            string path = Studio.save($"painter-{Guid.NewGuid():N}");
            image = ImageResult.FromMemory(File.ReadAllBytes(path), ColorComponents.RedGreenBlueAlpha);
            File.Delete(path);
        });
        return (x, y) =>
            new(
                image!.Data[(y * image.Width + x) * 4],
                image.Data[(y * image.Width + x) * 4 + 1],
                image.Data[(y * image.Width + x) * 4 + 2]
            );
    }

    static Node box(float x, float y, float width, float height, Color color) =>
        new()
        {
            position = new(x, y),
            size = new(width, height),
            surface = new Flat(color),
        };

    [Fact]
    public void A_rotated_node_clips_its_children()
    {
        var frame = new Node
        {
            position = new(100, 100),
            size = new(100),
            rotation = 45,
            clip = true,
            children = { box(-100, -100, 400, 400, Color.Red) },
        };
        var at = shown(frame);
        Assert.Equal(Color.Red, at(150, 85));
        Assert.Equal(Color.Red, at(215, 150));
        Assert.Equal(Color.Black, at(105, 105));
        Assert.Equal(Color.Black, at(195, 195));
    }

    [Fact]
    public void A_group_fades_as_one_picture()
    {
        var group = new Node
        {
            position = new(100, 100),
            size = new(200),
            alpha = .5f,
            children = { box(0, 0, 120, 120, Color.White), box(60, 60, 120, 120, Color.White) },
        };
        var inner = new Node
        {
            position = new(400, 100),
            size = new(200),
            alpha = .5f,
            children =
            {
                new Node
                {
                    size = new(200),
                    alpha = .5f,
                    children = { box(0, 0, 100, 100, Color.White), box(50, 50, 100, 100, Color.White) },
                },
            },
        };
        var at = shown(group, inner);
        foreach (var (x, y) in ((int, int)[])[(110, 110), (180, 180), (270, 270)])
            Assert.InRange(at(x, y).R, 126, 129);
        foreach (var (x, y) in ((int, int)[])[(410, 110), (475, 175), (540, 240)])
            Assert.InRange(at(x, y).R, 62, 66);
        Assert.Equal(Color.Black, at(290, 110));
    }

    [Fact]
    public void Picture_and_text_keep_their_colours()
    {
        byte[] pixels = [.. Enumerable.Range(0, 64 * 64).SelectMany(i => i % 64 < 32 ? new byte[] { 255, 0, 0, 255 } : [0, 0, 255, 128])];
        var picture = new Image(new Picture("halves", 64, 64, pixels)) { position = new(100, 100), size = new(64) };
        var large = new Image(
            new Picture("large", 512, 512, [.. Enumerable.Repeat<byte[]>([0, 200, 0, 255], 512 * 512).SelectMany(one => one)])
        )
        {
            position = new(300, 100),
            size = new(100),
        };
        var text = new Label("█")
        {
            position = new(500, 100),
            font = new(40),
            color = Color.Yellow,
        };
        var at = shown(picture, large, text);
        Assert.Equal(Color.Red, at(110, 130));
        Assert.InRange(at(150, 130).B, 126, 130);
        Assert.InRange(at(350, 150).G, 198, 202);
    }

    [Fact]
    public void Saving_a_screenshot_does_not_change_the_next_one() => Studio.play(new(new PictureStore("")), hand =>
        {
            hand.stage.screens.push(new Screen { surface = new Flat(Color.Green), children = { new Label("Once more") } });
            hand.run();
            string path = Studio.save("painter-twice");
            byte[] first = File.ReadAllBytes(path);
            Studio.save("painter-twice");
            Assert.Equal(first, File.ReadAllBytes(path));
            File.Delete(path);
        });

    [Fact]
    public void Unchanged_frames_allocate_almost_no_memory()
    {
        var hand = Some.stage(new Column { children = { Enumerable.Range(0, 40).Select(i => new Label($"Line {i}") { alpha = .5f }) } });
        var painter = new FramePainter((Fonts)hand.stage.fonts);
        for (int frame = 0; frame < 20; frame++)
            draw();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int frame = 0; frame < 20; frame++)
            draw();
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / 20, 0, 2000);

        void draw()
        {
            hand.stage.update(1 / 60f);
            painter.begin(1600, 900);
            hand.stage.draw(painter);
            painter.end();
        }
    }

    /// <summary>If nothing changes, nothing is drawn, so that the graphics card can rest.</summary>
    [Fact]
    public void A_frame_is_drawn_only_if_something_has_changed()
    {
        var army = box(100, 100, 40, 40, Color.Red);
        var name = new Label("Hale") { position = new(200, 100) };
        Studio.play(new(new PictureStore("")), hand =>
        {
            hand.afterFrame = null;
            hand.stage.screens.push(new Screen { children = { army, name } });
            foreach (
                var change in (Action[])
                    [() => { }, () => army.position += new Vector2(1, 0), () => army.alpha = .9f, () => name.text = "Rede"]
            )
            {
                change();
                hand.run();
                Assert.True(Studio.drawNews());
                for (int frame = 0; frame < 5; frame++, hand.run())
                    Studio.drawNews();
                Assert.False(Studio.drawNews());
            }
        });
    }

    [Fact]
    public void No_letter_is_missing_on_a_screen_with_many_new_letters()
    {
        const int letters = 400;
        string text = string.Concat(Enumerable.Range(0x400, 200).Select(i => (char)i));
        var hand = Some.stage(
            new Column
            {
                children =
                {
                    new Label(text) { font = new(14) },
                    new Label(text) { font = new(15) },
                },
            }
        );
        int whole = drawn(moves: false, frames: 1);
        Assert.InRange(whole, letters * 3 / 4, letters);
        foreach (int frames in (int[])[1, 2, 10])
            Assert.Equal(whole, drawn(moves: true, frames));

        int drawn(bool moves, int frames)
        {
            var painter = new FramePainter((Fonts)hand.stage.fonts);
            for (int frame = 0; frame < frames; frame++)
            {
                hand.stage.update(1 / 60f);
                painter.begin(8000, 900, moves);
                hand.stage.draw(painter);
                painter.end();
            }
            return painter.triangleCount / 2;
        }
    }

    /// <summary>A test that runs only on Linux, because the tool that moves a real mouse exists only there.</summary>
    sealed class LinuxFactAttribute : FactAttribute
    {
        public LinuxFactAttribute() => Skip = OperatingSystem.IsLinux() ? null : "Nobody moves the mouse here.";
    }

    [LinuxFact]
    public void A_real_mouse_can_drag_and_drop()
    {
        string dropped = "";
        var source = box(100, 100, 80, 80, Color.Red);
        source.dragged = () =>
            new("army")
            {
                ghost = new Node { size = new(40), surface = new Flat(Color.White) },
            };
        Node target(string name, float x)
        {
            var node = box(x, 500, 150, 150, Color.Green);
            node.dropped = drag => (dropped = $"{drag.load} on {name}") != "";
            return node;
        }
        Studio.play(new(new PictureStore("")), hand =>
        {
            hand.stage.screens.push(new Screen { children = { source, target("left", 500), target("right", 800) } });
            for (int frame = 0; frame < 10; frame++)
                Studio.turn();
            string at(float x, float y) =>
                $"mousemove {Studio.corner.X + x * hand.stage.scale:0} {Studio.corner.Y + y * hand.stage.scale:0} sleep 0.1";
            using var mouse = Process.Start(
                "xdotool",
                $"{at(140, 140)} mousedown 1 sleep 0.1 {at(200, 200)} {at(600, 400)} {at(860, 560)} mouseup 1"
            );
            for (var watch = Stopwatch.StartNew(); dropped == "" && watch.Elapsed.TotalSeconds < 10; )
                Studio.turn();
        });
        Assert.Equal("army on right", dropped);
    }
}
